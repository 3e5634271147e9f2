import { useState } from 'react'
import { View } from 'react-native'

import { Button } from '@/ui/buttons/Button'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { RowButton } from '@/ui/buttons/RowButton'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { DashedCard } from '@/ui/cards/DashedCard'
import { DashedCircle } from '@/ui/faces/DashedCircle'
import { Icon } from '@/ui/icons/Icon'
import { Pill } from '@/ui/pills/Pill'
import { BottomNoteBar } from '@/ui/screen/BottomNoteBar'
import { Header } from '@/ui/screen/Header'
import { ActionSheet } from '@/ui/sheets/ActionSheet'
import { SheetFrame } from '@/ui/sheets/SheetFrame'
import { EmptyAction } from '@/ui/states/EmptyAction'
import { ListState } from '@/ui/states/ListState'
import { StateBlock } from '@/ui/states/StateBlock'
import { useTheme } from '@/ui/theme'

import { GalleryPage, GallerySection, GalleryText } from '../GalleryPage'

const LONG = 'Очень длинная подпись, которая не помещается в одну строку даже на широком телефоне'

export default function ControlsGallery() {
  return (
    <GalleryPage>
      <Buttons />
      <Presets />
      <SmallButtons />
      <Headers />
      <Empty />
      <States />
      <Sheets />
      <BottomNoteBar note="Увидят только те, кого вы позовёте.">
        <PrimaryAction size="lg" label="Опубликовать" />
        <SecondaryAction size="lg" label="Сохранить черновик" />
      </BottomNoteBar>
    </GalleryPage>
  )
}

function Buttons() {
  const { ink } = useTheme()
  return (
    <GallerySection title="Кнопки">
      <Button label="Основная" />
      <Button label="С иконкой" variant="secondary" left={<Icon name="share" size={20} color={ink} />} />
      <Button label="Прозрачная" variant="ghost" />
      <Button label="Опасная" variant="danger" />
      <Button label="Занята" loading />
      <Button label="Выключена" variant="secondary" disabled />
      <Button label={LONG} left={<Icon name="check" size={20} />} />
      <Button label={LONG} variant="secondary" labelLines={1} left={<Icon name="plus" size={20} color={ink} />} />
    </GallerySection>
  )
}

function Presets() {
  return (
    <GallerySection title="Действия">
      {(['sm', 'md', 'lg'] as const).map(size => (
        <View key={size} style={{ flexDirection: 'row', gap: 10 }}>
          <PrimaryAction size={size} grow label={`Иду, ${size}`} />
          <SecondaryAction size={size} label="Не смогу" />
        </View>
      ))}
    </GallerySection>
  )
}

function SmallButtons() {
  const [chosen, setChosen] = useState('Кофе')
  return (
    <GallerySection title="Пилюли и кнопки строк">
      {(['md', 'sm'] as const).map(size => (
        <View key={size} style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
          {['Кофе', 'Спорт', 'Бизнес', 'Еда', 'Поездка'].map(label => (
            <Pill key={label} size={size} label={label} selected={label === chosen} onPress={() => setChosen(label)} />
          ))}
        </View>
      ))}
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 10 }}>
        <RowButton label="Принять" accent />
        <RowButton label="Обновить" />
        <RowButton label="Позвать" wide />
        <RowButton label="Позван" disabled />
      </View>
    </GallerySection>
  )
}

function Headers() {
  const action = { icon: 'more', label: 'Ещё', onPress: () => {} } as const
  return (
    <GallerySection title="Шапки">
      <Header title="Настройки" />
      <Header title={LONG} right={[{ ...action, icon: 'search', label: 'Искать' }, action]} />
      <Header noBack title="Без возврата" />
      <Header right={[action]} />
    </GallerySection>
  )
}

function Empty() {
  const nothing = () => {}
  return (
    <GallerySection title="Пустой список">
      <EmptyAction
        title="На этой неделе пусто"
        body="Позовите кого-нибудь на кофе: это займёт минуту."
        primary={{ label: 'Создать встречу', onPress: nothing }}
        secondary={{ label: 'Искать шире', onPress: nothing }}
        link={{ label: 'Как это работает', onPress: nothing }}
      >
        <DashedCard eyebrow="Сегодня, 19:00" title="Кофе рядом с домом" hint="Четыре места" onPress={nothing} />
        <DashedCard title="Недоступная заготовка" />
      </EmptyAction>
    </GallerySection>
  )
}

function States() {
  const { ink } = useTheme()
  const [failed, setFailed] = useState(true)
  return (
    <GallerySection title="Состояния">
      <ListState
        failed={failed}
        onRetry={() => setFailed(false)}
        emptyTitle="Пока никого"
        emptyHint="Позовите друзей."
      />
      <View style={{ height: 460 }}>
        <StateBlock
          art={
            <DashedCircle>
              <Icon name="users" size={36} color={ink} />
            </DashedCircle>
          }
          title="Ваш круг пока пуст"
          body="Здесь появятся люди, с которыми вы встречались."
        >
          <PrimaryAction label="Найти людей" />
          <SecondaryAction label="Позвать друзей" />
        </StateBlock>
      </View>
    </GallerySection>
  )
}

function Sheets() {
  const [open, setOpen] = useState<'menu' | 'hints' | 'long' | 'frame'>()
  const [last, setLast] = useState('ничего')
  const close = () => setOpen(undefined)
  const option = (label: string) => ({ label, icon: 'edit' as const, onPress: () => setLast(label) })
  return (
    <GallerySection title="Листы">
      <GalleryText>{`Выбрано: ${last}`}</GalleryText>
      <SecondaryAction label="Меню" onPress={() => setOpen('menu')} />
      <SecondaryAction label="Пояснения" onPress={() => setOpen('hints')} />
      <SecondaryAction label="Много пунктов" onPress={() => setOpen('long')} />
      <SecondaryAction label="Лист с ручкой" onPress={() => setOpen('frame')} />
      <ActionSheet
        visible={open === 'menu'}
        onClose={close}
        title="Кофе на Покровке"
        subtitle="Сегодня, 19:00"
        options={[
          option('Изменить'),
          { ...option(LONG), icon: 'share' },
          { ...option('Пожаловаться'), icon: 'flag', separate: true },
          { ...option('Отменить встречу'), icon: 'trash', danger: true },
        ]}
      />
      <ActionSheet
        visible={open === 'hints'}
        onClose={close}
        options={[
          { ...option('Скрыть'), hint: 'Встреча останется у остальных участников.', separate: true },
          { ...option('Удалить у всех'), hint: 'Этого нельзя отменить.', danger: true },
        ]}
      />
      <ActionSheet
        visible={open === 'long'}
        onClose={close}
        title="Радиус поиска"
        options={Array.from({ length: 20 }, (_, index) => option(`${index + 1} км`))}
      />
      <SheetFrame visible={open === 'frame'} onClose={close} title="Сколько мест?">
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
          {['2', '4', '6', 'Без ограничений'].map(label => (
            <Pill key={label} label={label} onPress={() => setLast(label)} />
          ))}
        </View>
        <PrimaryAction size="lg" label="Готово" onPress={close} />
      </SheetFrame>
    </GallerySection>
  )
}
