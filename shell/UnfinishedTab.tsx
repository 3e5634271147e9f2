/*
 * Fills a tab with a placeholder: the tab's own icon in a dashed circle, a title and body chosen
 * by name, and a button that navigates to the feed.
 */
import { useRouter } from 'expo-router'

import { DashedCircle } from '@/ui/faces/DashedCircle'
import { Icon } from '@/ui/Icon'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Screen } from '@/ui/screen/Screen'
import { StateBlock } from '@/ui/states/StateBlock'
import { useTheme } from '@/ui/theme'

import { TABS } from './navigation/tabs'

/**
 * The keys are also the values `name` may take. Each must be a key of TABS too, because the icon
 * is looked up there by the same name.
 */
const TEXTS = {
  map: { title: 'Карта скоро появится', body: 'А пока все встречи рядом с\u00a0вами\u00a0— в\u00a0ленте.' },
  chat: { title: 'Чаты скоро появятся', body: 'Здесь вы будете переписываться с\u00a0теми, с\u00a0кем встречаетесь.' },
}

/** Stands in a tab whose screen is still being written. */
export function UnfinishedTab({ name }: { name: keyof typeof TEXTS }) {
  const { ink } = useTheme()
  const router = useRouter()
  return (
    <Screen tab>
      <StateBlock
        art={
          <DashedCircle>
            <Icon name={TABS[name].icon} size={36} color={ink} />
          </DashedCircle>
        }
        {...TEXTS[name]}
      >
        <SecondaryAction label="Открыть ленту" onPress={() => router.navigate('/feed')} />
      </StateBlock>
    </Screen>
  )
}
