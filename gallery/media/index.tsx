import { type ReactNode, useState } from 'react'
import { View } from 'react-native'

import { weekDays } from '@/lib/activities/phases'
import { Button } from '@/ui/buttons/Button'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { InkCard } from '@/ui/cards/InkCard'
import { PaperCard } from '@/ui/cards/PaperCard'
import { PhraseCard } from '@/ui/cards/PhraseCard'
import { Avatar } from '@/ui/faces/Avatar'
import { FaceDot } from '@/ui/faces/FaceDot'
import { FaceGrid } from '@/ui/faces/FaceGrid'
import { FaceRow } from '@/ui/faces/FaceRow'
import { FaceStack } from '@/ui/faces/FaceStack'
import { PhotoViewer } from '@/ui/photos/PhotoViewer'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { InkPill } from '@/ui/pills/InkPill'
import { MeetingStatePill } from '@/ui/pills/MeetingStatePill'
import { QuickReplies } from '@/ui/pills/QuickReplies'
import { StatusPill } from '@/ui/pills/StatusPill'
import { WeekStrip } from '@/ui/pills/WeekStrip'
import { BackBar } from '@/ui/screen/BackBar'
import { BottomBar } from '@/ui/screen/BottomBar'
import { BigState } from '@/ui/states/BigState'
import { useTheme } from '@/ui/theme'

import { GalleryPage, GallerySection, GalleryText } from '../GalleryPage'
import { people, portrait } from '../people'

const [anya, boris, vera, gleb, darya, ...others] = people(12)
const PHOTOS = Array.from({ length: 15 }, (_, index) => portrait(index * 24, String(index + 1)))
const IN_AN_HOUR = Date.now() + 3_600_000
const NOWHERE = 'http://127.0.0.1:9/missing.jpg'

const Line = ({ children }: { children: ReactNode }) => (
  <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 12, alignItems: 'center' }}>{children}</View>
)

export default function MediaGallery() {
  const { ink } = useTheme()
  const [day, setDay] = useState(weekDays()[2]!.key)
  const [on, setOn] = useState(new Set(['0', '1']))
  const [photos, setPhotos] = useState<string[]>()
  const [opened, setOpened] = useState<string>()
  const [said, setSaid] = useState('')

  const open = (urls: string[], url = urls[0]) => {
    setPhotos(urls)
    setOpened(url)
  }

  const toggle = ({ id }: { id: string }) => {
    const next = new Set(on)
    if (!next.delete(id)) next.add(id)
    setOn(next)
  }

  return (
    <GalleryPage>
      <GallerySection title="Лица">
        <Line>
          <Avatar {...boris} size={80} />
          <Avatar {...boris} />
          <Avatar {...anya} />
          <Avatar initials="аб" tone="ink" />
          <Avatar initials="аб" tone="accent" />
          <Avatar name="  щукин" size={28} />
          <Avatar size={36} />
          <Avatar initials="ШЩ" avatarUrl={NOWHERE} size={80} />
        </Line>
        <FaceRow
          faces={[
            { ...anya!, role: 'ведёт', confirmed: true },
            { ...boris!, role: 'идёт' },
            { id: 'free', slot: '+', name: '3 места', role: 'свободно' },
          ]}
          onPress={face => setSaid(face.id)}
        />
        <FaceRow
          faces={[
            { ...anya!, confirmed: true },
            { ...boris!, name: 'Константин-Александр', role: 'очень долгая роль' },
            vera!,
            gleb!,
            { id: 'bare', slot: '' },
          ]}
        />
        <Line>
          <FaceStack people={[anya!, boris!, vera!, gleb!, darya!, ...others]} />
          <FaceStack people={[boris!]} />
          <FaceStack />
        </Line>
        <Line>
          <FaceDot face={boris!} on size={48} />
          <FaceDot face={boris!} size={48} />
          <FaceDot face={boris!} size={48} dashedOff />
        </Line>
        <FaceGrid
          faces={[
            { ...anya!, caption: 'рядом' },
            boris!,
            { ...vera!, name: 'Вероника Константиновна', caption: 'обещала прийти позже' },
            gleb!,
          ]}
          on={on}
          onToggle={toggle}
          dashedOff
        />
      </GallerySection>

      <GallerySection title="Картинки">
        <Line>
          <RemoteImage
            publicUrl={portrait(200)}
            style={{ width: 100, height: 100, borderRadius: 16, borderWidth: 2, borderColor: ink }}
          />
          <RemoteImage publicUrl={NOWHERE} style={{ width: 220, height: 100, borderRadius: 16 }} />
          <RemoteImage publicUrl="" style={{ width: 100, height: 60 }} />
        </Line>
        <Line>
          <Button label="15 фото" onPress={() => open(PHOTOS, PHOTOS[2])} />
          <Button label="Одно фото" onPress={() => open([], PHOTOS[5])} />
          <Button label="Нет фото" onPress={() => open([NOWHERE, PHOTOS[0]!])} />
        </Line>
        <PhotoViewer visible={!!opened} urls={photos} publicUrl={opened} onClose={() => setOpened(undefined)} />
      </GallerySection>

      <GallerySection title="Встреча">
        <WeekStrip
          days={weekDays()}
          selectedKey={day}
          markedKeys={[weekDays()[2]!.key, weekDays()[4]!.key]}
          onSelect={setDay}
        />
        <Line>
          <MeetingStatePill phase="now" />
          <MeetingStatePill phase="after" />
          <MeetingStatePill phase="eve" startsAt={IN_AN_HOUR} />
          <MeetingStatePill phase="week" label="ОТМЕНЕНА" />
        </Line>
        <PhraseCard
          segments={[
            { key: 'title', text: 'Кофе', onPress: () => setSaid('title') },
            { key: 'when', text: 'сегодня в 19:00', onPress: () => setSaid('when') },
            {
              key: 'place',
              text: 'Кофейня на углу Большой Никитской и Хлебного переулка',
              onPress: () => setSaid('place'),
            },
            { key: 'seats', text: '4 места' },
          ]}
          hint="Нажмите на слово, чтобы изменить его."
        />
        <QuickReplies
          replies={[
            { key: 'here', label: 'Я на месте', primary: true },
            { key: 'late', label: 'Опаздываю на 10 минут' },
            { key: 'where', label: 'Где вы сидите?' },
            { key: 'thanks', label: 'Спасибо!' },
          ]}
          onPick={reply => setSaid(reply.label)}
        />
        <QuickReplies replies={[{ key: 'off', label: 'Отправляем', primary: true }]} onPick={() => {}} disabled />
        <GalleryText>{said}</GalleryText>
      </GallerySection>

      <GallerySection title="Экран">
        <BackBar
          title="Очень длинное название встречи, которое не помещается в одну строку и даже в две"
          subtitle="Суббота, 19:00"
          right={<SecondaryAction size="sm" label="Ещё" />}
        />
        <BackBar noBack center={<MeetingStatePill phase="now" />} title="Без кнопки назад" />
        <Line>
          <StatusPill state="paid" />
          <StatusPill state="pending" />
          <StatusPill state="unpaid" />
        </Line>
        <InkCard>
          <View style={{ flexDirection: 'row', gap: 8 }}>
            <InkPill label="Да" on />
            <InkPill label="Нет" />
            <InkPill label="Не помню такого" />
          </View>
        </InkCard>
        <PaperCard>
          <GalleryText>Обычная карточка</GalleryText>
        </PaperCard>
        <View style={{ height: 360 }}>
          <BigState
            title="Счёт не загрузился"
            body="Проверьте связь и попробуйте ещё раз."
            action="Повторить"
            secondary="К встрече"
          />
        </View>
        <BottomBar>
          <Button label="Готово" />
        </BottomBar>
      </GallerySection>
    </GalleryPage>
  )
}
