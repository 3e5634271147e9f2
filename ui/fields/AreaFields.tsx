import { citiesFor, COUNTRIES, isCyrillicName, matchesPlace } from '@/lib/geo/cities'

import { SelectField } from './SelectField'

interface Area {
  country: string
  city: string
}

const BY_NAME = { match: matchesPlace, allowCustom: true, acceptCustom: isCyrillicName }

/** A country and a city in it, from the lists or written in Russian. Choosing another country clears the city. */
export function AreaFields({ country, city, onChange }: Area & { onChange: (area: Area) => void }) {
  return (
    <>
      <SelectField
        {...BY_NAME}
        label="Страна"
        placeholder="Начните вводить страну"
        value={country}
        options={COUNTRIES}
        onChange={chosen => onChange({ country: chosen, city: chosen === country ? city : '' })}
      />
      <SelectField
        {...BY_NAME}
        label="Город"
        placeholder={country ? 'Начните вводить город' : 'Сначала выберите страну'}
        value={city}
        options={citiesFor(country)}
        disabled={!country}
        onChange={chosen => onChange({ country, city: chosen })}
      />
    </>
  )
}
