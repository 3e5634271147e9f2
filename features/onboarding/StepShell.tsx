/** The frame of every first step: the way so far, the question, and the buttons that lead on. */
import { router } from 'expo-router'
import { createContext, type ReactNode, useCallback, useContext, useEffect, useRef, useState } from 'react'
import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { isSkippable, nextStepFor, prevStepFor, progressFor } from '@/lib/account/onboarding'
import { useWhileFocused } from '@/lib/async/focus'
import { goBackBeforeReload } from '@/lib/device/window/pageHistory'
import { usePageTitle } from '@/lib/device/window/pageTitle'
import { systemBar } from '@/lib/device/window/statusBar'
import { useBackKey } from '@/lib/device/window/useBackKey'
import type { OnboardingStep } from '@/lib/records'
import { BackButton } from '@/ui/buttons/BackButton'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { TextLink } from '@/ui/buttons/TextLink'
import { ErrorLine } from '@/ui/fields/ErrorLine'
import { BottomBar } from '@/ui/screen/BottomBar'
import { useLayout } from '@/ui/screen/layout'
import { Screen } from '@/ui/screen/Screen'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { reassertBar } from '@/ui/screen/statusBar'
import { StepBar } from '@/ui/steps/StepBar'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { useOnboarding } from './OnboardingProvider'
import { trackStep } from './trackStep'

interface StepShellProps {
  step: OnboardingStep
  title: string
  subtitle?: string
  children?: ReactNode
  /** Saves the answer; false keeps the newcomer on the step. Without it the step has no footer. */
  onNext?: () => unknown
  nextLabel?: string
  nextDisabled?: boolean
  nextTone?: 'primary' | 'secondary'
  /** The step is at work: the footer takes no presses. */
  busy?: boolean
  error?: string | null
  /** Centres the content in the free height. */
  centered?: boolean
  /** Skips the step as "Пропустить" does, and stands in its place. */
  secondary?: { label: string; onPress?: () => void }
  altAction?: { label: string; onPress: () => void }
}

/** The longest word of the titles has to fit a narrow screen. */
const TITLE_SCALE_CAP = 1.1

/** `prepare` runs first, unless the step has been left already. */
type Advance = (prepare?: () => void) => void

const AdvanceContext = createContext<Advance>(() => {})

/** For steps without a next button: goes on from the shell around the caller, as a successful next press does. */
export const useStepAdvance = (): Advance => useContext(AdvanceContext)

const SavingContext = createContext(false)

/** The answer of the shell around the caller is on its way. */
export const useIsStepSaving = (): boolean => useContext(SavingContext)

export function StepShell({
  step,
  title,
  subtitle,
  children,
  onNext,
  nextLabel = 'Дальше',
  nextDisabled,
  nextTone = 'primary',
  busy = false,
  error,
  centered,
  secondary,
  altAction,
}: StepShellProps) {
  const styles = useStyles()
  const insets = useSafeAreaInsets()
  usePageTitle(title)
  const { wide } = useLayout()
  const { draft, setStep, latestDraft } = useOnboarding()
  const [submitting, setSubmitting] = useState(false)
  const shownAt = useRef(0)
  /** Turns false as soon as the way leads elsewhere: a second tap or a late answer opens no further step. */
  const isCurrent = useRef(false)

  useWhileFocused(() => {
    isCurrent.current = true
    setStep(step)
    if (!shownAt.current) {
      shownAt.current = Date.now()
      trackStep(step, latestDraft().intent, 'viewed')
    }
    reassertBar(systemBar)
    return () => {
      isCurrent.current = false
    }
  })

  const goOn = (action: 'submitted' | 'skipped', prepare?: () => void) => {
    if (!isCurrent.current) return
    prepare?.()
    trackStep(step, draft.intent, action, shownAt.current)
    // An intent chosen by the same press already decides the way.
    const next = nextStepFor(step, latestDraft().intent)
    if (!next) return
    isCurrent.current = false
    router.push(`/onboarding/${next}`)
  }

  const goBack = (previous: OnboardingStep) => {
    if (!isCurrent.current) return
    isCurrent.current = false
    if (router.canGoBack()) router.back()
    else if (!goBackBeforeReload()) router.replace(`/onboarding/${previous}`)
  }

  const submit = async () => {
    if (!onNext || !isCurrent.current) return
    setSubmitting(true)
    const answer = await Promise.resolve()
      .then(onNext)
      .finally(() => setSubmitting(false))
    if (answer !== false) goOn('submitted')
  }

  const latestGoOn = useRef(goOn)
  useEffect(() => {
    latestGoOn.current = goOn
  })
  const advance = useCallback<Advance>(prepare => latestGoOn.current('submitted', prepare), [])

  const previous = prevStepFor(step, draft.intent)
  // Nothing lies beneath the step at which a newcomer goes on: the key would close the app.
  useBackKey(previous && !router.canGoBack() ? () => goBack(previous) : undefined)
  const working = busy || submitting
  const NextAction = nextTone === 'primary' ? PrimaryAction : SecondaryAction
  const header = (
    <View style={[styles.top, { paddingTop: insets.top + 6 }]}>
      {previous ? <BackButton onPress={() => goBack(previous)} /> : <View style={styles.noBack} />}
      <Progress {...progressFor(step, draft.intent)} />
    </View>
  )
  const footer = onNext && (
    <BottomBar>
      {!!error && <ErrorLine>{error}</ErrorLine>}
      <NextAction
        size="lg"
        testID="onboarding-next"
        label={nextLabel}
        loading={working}
        disabled={nextDisabled}
        onPress={submit}
      />
      {altAction && <SecondaryAction {...altAction} testID="onboarding-alt" disabled={working} />}
      {(secondary || isSkippable(step, draft.intent)) && (
        <TextLink
          label={secondary?.label ?? 'Пропустить'}
          disabled={working}
          onPress={() => goOn('skipped', secondary?.onPress)}
          style={styles.skip}
          textStyle={styles.skipLabel}
        />
      )}
    </BottomBar>
  )
  return (
    <Screen header={header} footer={footer}>
      <ScrollBody dragHidesKeyboard={!wide} style={[styles.content, centered && styles.centered]}>
        <Text role="heading" maxFontSizeMultiplier={TITLE_SCALE_CAP} style={styles.title}>
          {title}
        </Text>
        {!!subtitle && <Text style={styles.subtitle}>{subtitle}</Text>}
        <View style={[styles.answer, submitting && styles.locked]}>
          <AdvanceContext value={advance}>
            <SavingContext value={submitting}>{children}</SavingContext>
          </AdvanceContext>
        </View>
      </ScrollBody>
    </Screen>
  )
}

function Progress({ index, total }: { index: number; total: number }) {
  const styles = useStyles()
  return (
    <View style={styles.progress}>
      <StepBar slim index={index} total={total} style={styles.bar} />
      <Text aria-hidden style={styles.count}>{`${index + 1} из ${total}`}</Text>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  top: { flexDirection: 'row', alignItems: 'center', gap: 14, paddingHorizontal: 20, paddingBottom: 8 },
  noBack: { width: 40, height: 40 },
  progress: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12 },
  bar: { flex: 1 },
  count: { ...TEXT.smallLabel(theme), color: theme.muted },
  content: { flexGrow: 1, gap: 8 },
  centered: { justifyContent: 'center' },
  title: { ...TEXT.hero(theme), lineHeight: 35 },
  subtitle: TEXT.lead(theme),
  answer: { marginTop: 10 },
  /** What is changed while the answer is on its way would not be saved. */
  locked: { pointerEvents: 'none' },
  skip: { alignSelf: 'center', paddingVertical: 6, paddingHorizontal: 12 },
  skipLabel: { textAlign: 'center', color: theme.muted },
}))
