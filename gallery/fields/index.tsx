import { useState } from 'react'
import { View } from 'react-native'
import { GestureHandlerRootView } from 'react-native-gesture-handler'

import { pickDate, pickTime } from '@/lib/device/dialogs/dateTimePicker'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Chips } from '@/ui/choices/Chips'
import { Segmented } from '@/ui/choices/Segmented'
import { Toggle } from '@/ui/choices/Toggle'
import { SelectField } from '@/ui/fields/SelectField'
import { TextField } from '@/ui/fields/TextField'
import { SlideToConfirm } from '@/ui/gestures/SlideToConfirm'
import { SwipeToDelete } from '@/ui/gestures/SwipeToDelete'
import { Icon } from '@/ui/icons/Icon'
import { PhotoCaptionRow } from '@/ui/photos/picking/PhotoCaptionRow'
import { PhotoGrid } from '@/ui/photos/picking/PhotoGrid'
import { PhotoPickerSheet } from '@/ui/photos/picking/PhotoPickerSheet'
import { pickImageFile } from '@/ui/photos/picking/pickImageFile'
import { takePhoto } from '@/ui/photos/picking/takePhoto'
import { Pressable } from '@/ui/Pressable'
import { outlinedCard, themedStyles, useTheme } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

import { GalleryPage, GallerySection, GalleryText } from '../GalleryPage'

export default function FieldsGallery() {
  return (
    <GestureHandlerRootView>
      <GalleryPage>
        <TextFields />
        <Choices />
        <Selects />
        <Swipes />
        <Photos />
        <Dates />
      </GalleryPage>
    </GestureHandlerRootView>
  )
}

const LONG = 'Очень длинное название встречи, которое никак не помещается в одну строку поля'

function TextFields() {
  const { ink } = useTheme()
  const [name, setName] = useState('Утренний кофе')
  const [empty, setEmpty] = useState('')
  const [story, setStory] = useState('Первая строка\nВторая строка\nТретья строка')
  const [long, setLong] = useState(LONG)
  return (
    <GallerySection title="Текстовые поля">
      <TextField label="Название" value={name} onChangeText={setName} dictatePrompt="Название встречи" />
      <TextField label="Имя" hint="необязательно" placeholder="Как вас зовут" value={empty} onChangeText={setEmpty} />
      <TextField label={LONG} hint="до 80 знаков" error="Слишком длинно" value={long} onChangeText={setLong} />
      <TextField
        label="Описание"
        multiline
        value={story}
        onChangeText={setStory}
        dictatePrompt="Описание"
        left={<Icon name="edit" size={18} color={ink} />}
      />
      <TextField label="Почта" value="anna@example.ru" editable={false} />
    </GallerySection>
  )
}

function Choices() {
  const { ink } = useTheme()
  const [on, setOn] = useState(true)
  const [side, setSide] = useState<'all' | 'mine' | 'past' | null>('mine')
  const [tags, setTags] = useState(['Кофе'])
  const toggleTag = (tag: string) => setTags(tags.includes(tag) ? tags.filter(other => other !== tag) : [...tags, tag])
  return (
    <GallerySection title="Выбор">
      <View style={{ flexDirection: 'row', gap: 16 }}>
        <Toggle accessibilityLabel="Чёрный" value={on} onValueChange={setOn} />
        <Toggle accessibilityLabel="Закрыт" disabled value={on} onValueChange={setOn} />
        <Toggle accessibilityLabel="Наоборот" value={!on} onValueChange={next => setOn(!next)} />
      </View>
      <Segmented
        options={[
          { key: 'all', label: 'Все' },
          { key: 'mine', label: 'Предпочитаю не говорить' },
          { key: 'past', label: 'Прошедшие' },
        ]}
        value={side}
        onChange={setSide}
      />
      <Chips
        options={['Кофе', 'Бег', 'Настольные игры', 'Театр', 'Йога', LONG]}
        selected={tags}
        onToggle={toggleTag}
        footer={<Icon name="plus" color={ink} />}
      />
    </GallerySection>
  )
}

const CITIES = ['Москва', 'Орёл', 'Тверь', 'Тула', ...Array.from({ length: 300 }, (_, index) => `Город ${index + 1}`)]

function Selects() {
  const [city, setCity] = useState('')
  const [country, setCountry] = useState('Россия')
  return (
    <GallerySection title="Выбор из списка">
      <SelectField
        label="Город"
        placeholder="Выберите город"
        value={city}
        options={CITIES}
        onChange={setCity}
        allowCustom
        acceptCustom={text => /^[а-яё -]+$/i.test(text)}
      />
      <SelectField
        label="Страна"
        value={country}
        options={['Россия', 'Армения', 'Грузия', 'Соединённое Королевство Великобритании и Северной Ирландии']}
        onChange={setCountry}
      />
      <SelectField label="Закрыто" value={LONG} options={[]} onChange={setCountry} disabled />
    </GallerySection>
  )
}

function Swipes() {
  const styles = useStyles()
  const [openRow, setOpenRow] = useState<number | null>(2)
  return (
    <GallerySection title="Жесты">
      {[1, 2, 3].map(row => (
        <SwipeToDelete
          key={row}
          open={openRow === row}
          onOpenChange={open => setOpenRow(open ? row : null)}
          onDelete={() => notify('Удалено', `Строка ${row}.`)}
        >
          <Pressable
            label={`Строка ${row}`}
            style={styles.row}
            onPress={() => (openRow === row ? setOpenRow(null) : notify('Открыто', `Строка ${row}.`))}
          >
            <GalleryText>{`Анна зовёт на кофе · строка ${row}`}</GalleryText>
          </Pressable>
        </SwipeToDelete>
      ))}
      <SlideToConfirm label="Сдвиньте, чтобы убрать" onConfirm={() => notify('Подтверждено')} />
      <SlideToConfirm label="Сдвиньте, чтобы убрать" onConfirm={() => notify('Подтверждено')} disabled />
    </GallerySection>
  )
}

const picture = (hue: number) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="300" height="400"><rect width="300" height="400" fill="hsl(${hue} 60% 60%)"/><circle cx="150" cy="200" r="80" fill="white"/></svg>`,
  )}`
const PHOTOS = Array.from({ length: 7 }, (_, index) => ({
  id: String(index),
  readUri: async () => {
    if (index === 3) throw new Error('Нет такой фотографии')
    return picture(index * 50)
  },
}))

function Photos() {
  const [open, setOpen] = useState(false)
  const [chosen, setChosen] = useState([picture(50), picture(0)])
  const [caption, setCaption] = useState('')
  const pickAndTell = (pick: () => Promise<string | null>) => async () => {
    const uri = await pick().catch((error: Error) => notify('Не вышло', error.message))
    if (uri) notify('Выбрано', `${uri}.`)
    return !!uri
  }
  return (
    <GallerySection title="Фотографии">
      <SecondaryAction label="Добавить фото" onPress={() => setOpen(true)} />
      <PhotoPickerSheet
        visible={open}
        onClose={() => setOpen(false)}
        limit={3}
        withCaption
        onPicked={() => {}}
        onCamera={pickAndTell(takePhoto)}
        onGallery={pickAndTell(takePhoto)}
        onFiles={pickAndTell(pickImageFile)}
        onPoll={() => notify('Голосование')}
      />
      <PhotoGrid
        photos={PHOTOS}
        chosen={chosen}
        onCamera={() => notify('Камера')}
        onPress={uri => setChosen(chosen.includes(uri) ? chosen.filter(other => other !== uri) : [...chosen, uri])}
      />
      <PhotoCaptionRow
        count={chosen.length}
        caption={caption}
        onChangeCaption={setCaption}
        onSend={() => notify('Отправлено', caption)}
      />
    </GallerySection>
  )
}

function Dates() {
  const [when, setWhen] = useState(new Date(2030, 4, 9, 19, 30))
  const change = (picked: Date | null) => picked && setWhen(picked)
  return (
    <GallerySection title="Дата и время">
      <GalleryText>{when.toLocaleString('ru-RU')}</GalleryText>
      <SecondaryAction label="Дата" onPress={() => pickDate(when, new Date(2030, 4, 1)).then(change)} />
      <SecondaryAction label="Время" onPress={() => pickTime(when).then(change)} />
    </GallerySection>
  )
}

const useStyles = themedStyles(theme => ({
  row: { ...outlinedCard(theme), padding: 16, backgroundColor: theme.surface },
}))
