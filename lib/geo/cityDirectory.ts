/** The countries and cities that a user can name as their area, in the order the pickers show them. */
import type { Coordinates } from '../records'

/**
 * A city is a name, one point and a list of other spellings. The same shape serves the cities
 * nested under a country and the flat list of unlisted ones, so an entry can move between the two
 * without being rewritten. It holds no country of its own: a nested city belongs to the country
 * whose list it stands in, an unlisted one to none.
 */
interface ListedCity {
  /**
   * Written in Russian in all entries here; Latin spellings such as "Moscow" belong in the
   * aliases.
   */
  name: string
  /**
   * Decimal degrees, negative to the west of Greenwich: New York has the longitude -74.006. One
   * point stands for the whole city, and `cityCenter` hands it out marked "directory" when a typed
   * name is found here.
   */
  center: Coordinates
  /** Its other names, as people and geocoders write them. */
  aliases: string[]
}

/**
 * The code and the aliases are required, while `shortName` is left out where the name is short
 * already. Only two entries have one: the USA and the Emirates, whose names carry both the full
 * form and the abbreviation, one of them in brackets.
 */
interface ListedCountry {
  /**
   * For a country with a `shortName` this is the longer label, "США (Соединённые Штаты Америки)"
   * beside "США". Whoever compares country names has to reckon with both.
   */
  name: string
  /** Stands for the long name wherever a country is looked up. */
  shortName?: string
  /** Two letters, ISO 3166-1. */
  iso: string
  /**
   * Holds the English name at least, and for some countries the native spelling too, with and
   * without its marks: "España" and "Espana", "Türkiye" and "Turkiye". Both are written out, so
   * nothing here relies on a lookup that strips diacritics.
   */
  aliases: string[]
  /**
   * May be empty, as for Азербайджан or Франция: the country can still be named, but this list
   * gives no centre for a city in it. Empty is written as [] and never left out, so the list can
   * be walked without a check.
   */
  cities: ListedCity[]
}

/**
 * Builds one entry from a single line. Latitude comes before longitude, and the compiler can't
 * notice a swap, as both are plain numbers. Nor does a range check find each one: Казань turned
 * round, 49.1064 and 55.7961, is still a point on the globe, only a wrong one. All further
 * arguments become aliases; with none, as in the unlisted cities, the rest parameter gives an
 * empty array and not undefined.
 */
const city = (name: string, lat: number, lng: number, ...aliases: string[]): ListedCity => ({
  name,
  center: { lat, lng },
  aliases,
})

/**
 * The order of this array is itself data, for the countries as well as for the cities inside each:
 * it is neither alphabetical nor sorted by code, and a new entry shows up in the pickers where it
 * is inserted. Importers share this one array, so sorting it in place would reorder it for all of
 * them; sort a copy instead. Cyrillic short forms count as aliases too, as "Питер" and "СПб" do
 * for Санкт-Петербург.
 */
export const LISTED_COUNTRIES: ListedCountry[] = [
  {
    name: 'Россия',
    iso: 'RU',
    aliases: ['Russia', 'Russian Federation', 'Rossiya'],
    cities: [
      city('Москва', 55.7558, 37.6173, 'Moscow', 'Moskva'),
      city('Санкт-Петербург', 59.9343, 30.3351, 'Saint Petersburg', 'St Petersburg', 'Sankt-Peterburg', 'Питер', 'СПб'),
      city('Новосибирск', 55.0302, 82.9204, 'Novosibirsk'),
      city('Екатеринбург', 56.8389, 60.6057, 'Yekaterinburg', 'Ekaterinburg'),
      city('Казань', 55.7961, 49.1064, 'Kazan'),
      city('Нижний Новгород', 56.3187, 43.996, 'Nizhny Novgorod', 'Nizhniy Novgorod'),
      city('Челябинск', 55.1602, 61.4009, 'Chelyabinsk'),
      city('Самара', 53.1959, 50.1002, 'Samara'),
      city('Уфа', 54.7351, 55.9587, 'Ufa'),
      city('Ростов-на-Дону', 47.2221, 39.7188, 'Rostov-on-Don', 'Rostov-na-Donu'),
      city('Краснодар', 45.0355, 38.9753, 'Krasnodar'),
      city('Омск', 54.9893, 73.3682, 'Omsk'),
      city('Воронеж', 51.6608, 39.2003, 'Voronezh'),
      city('Пермь', 58.0105, 56.2294, 'Perm'),
      city('Волгоград', 48.708, 44.5133, 'Volgograd'),
      city('Красноярск', 56.0106, 92.8526, 'Krasnoyarsk'),
      city('Саратов', 51.5336, 46.0343, 'Saratov'),
      city('Тюмень', 57.153, 65.5343, 'Tyumen'),
      city('Тольятти', 53.5078, 49.4204, 'Tolyatti', 'Togliatti'),
      city('Ижевск', 56.8527, 53.2114, 'Izhevsk'),
      city('Сочи', 43.5855, 39.7231, 'Sochi'),
      city('Калининград', 54.7102, 20.5101, 'Kaliningrad'),
      city('Владивосток', 43.1155, 131.8855, 'Vladivostok'),
      city('Иркутск', 52.2864, 104.2807, 'Irkutsk'),
      city('Хабаровск', 48.4802, 135.0719, 'Khabarovsk'),
      city('Ярославль', 57.6261, 39.8845, 'Yaroslavl'),
      city('Тула', 54.1931, 37.6173, 'Tula'),
    ],
  },
  {
    name: 'Беларусь',
    iso: 'BY',
    aliases: ['Belarus'],
    cities: [
      city('Минск', 53.9006, 27.559, 'Minsk'),
      city('Гомель', 52.4242, 31.0143, 'Gomel', 'Homel'),
      city('Могилёв', 53.9007, 30.3314, 'Mogilev', 'Mahilyow'),
      city('Витебск', 55.1848, 30.2016, 'Vitebsk'),
      city('Гродно', 53.6779, 23.8295, 'Grodno'),
      city('Брест', 52.0976, 23.6878, 'Brest'),
    ],
  },
  {
    name: 'Казахстан',
    iso: 'KZ',
    aliases: ['Kazakhstan'],
    cities: [
      city('Алматы', 43.2389, 76.9286, 'Almaty'),
      city('Астана', 51.1551, 71.44, 'Astana', 'Nur-Sultan'),
      city('Шымкент', 42.3249, 69.5901, 'Shymkent'),
      city('Караганда', 49.8047, 73.1094, 'Karaganda', 'Karagandy'),
      city('Актобе', 50.2839, 57.167, 'Aktobe'),
    ],
  },
  {
    name: 'Украина',
    iso: 'UA',
    aliases: ['Ukraine'],
    cities: [
      city('Киев', 50.4501, 30.5234, 'Kyiv', 'Kiev'),
      city('Харьков', 49.9935, 36.2304, 'Kharkiv', 'Kharkov'),
      city('Одесса', 46.4825, 30.7233, 'Odesa', 'Odessa'),
      city('Днепр', 48.4647, 35.0462, 'Dnipro'),
      city('Львов', 49.8397, 24.0297, 'Lviv'),
    ],
  },
  {
    name: 'Армения',
    iso: 'AM',
    aliases: ['Armenia'],
    cities: [city('Ереван', 40.1792, 44.4991, 'Yerevan'), city('Гюмри', 40.7894, 43.8475, 'Gyumri')],
  },
  { name: 'Азербайджан', iso: 'AZ', aliases: ['Azerbaijan'], cities: [] },
  {
    name: 'Грузия',
    iso: 'GE',
    aliases: ['Georgia'],
    cities: [
      city('Тбилиси', 41.6938, 44.8015, 'Tbilisi'),
      city('Батуми', 41.6461, 41.6405, 'Batumi'),
      city('Кутаиси', 42.2679, 42.7054, 'Kutaisi'),
    ],
  },
  { name: 'Кыргызстан', iso: 'KG', aliases: ['Kyrgyzstan', 'Kyrgyz Republic'], cities: [] },
  { name: 'Узбекистан', iso: 'UZ', aliases: ['Uzbekistan'], cities: [] },
  { name: 'Таджикистан', iso: 'TJ', aliases: ['Tajikistan'], cities: [] },
  { name: 'Молдова', iso: 'MD', aliases: ['Moldova'], cities: [] },
  { name: 'Латвия', iso: 'LV', aliases: ['Latvia'], cities: [] },
  { name: 'Литва', iso: 'LT', aliases: ['Lithuania'], cities: [] },
  { name: 'Эстония', iso: 'EE', aliases: ['Estonia'], cities: [] },
  {
    name: 'Германия',
    iso: 'DE',
    aliases: ['Germany', 'Deutschland'],
    cities: [
      city('Берлин', 52.52, 13.405, 'Berlin'),
      city('Мюнхен', 48.1351, 11.582, 'Munich', 'München', 'Munchen'),
      city('Гамбург', 53.5511, 9.9937, 'Hamburg'),
      city('Франкфурт', 50.1109, 8.6821, 'Frankfurt', 'Frankfurt am Main'),
      city('Кёльн', 50.9375, 6.9603, 'Cologne', 'Köln', 'Koln'),
    ],
  },
  { name: 'Франция', iso: 'FR', aliases: ['France'], cities: [] },
  { name: 'Испания', iso: 'ES', aliases: ['Spain', 'España', 'Espana'], cities: [] },
  { name: 'Италия', iso: 'IT', aliases: ['Italy', 'Italia'], cities: [] },
  { name: 'Великобритания', iso: 'GB', aliases: ['United Kingdom', 'UK', 'Great Britain', 'England'], cities: [] },
  {
    name: 'США (Соединённые Штаты Америки)',
    shortName: 'США',
    iso: 'US',
    aliases: ['United States', 'USA', 'United States of America'],
    cities: [
      city('Нью-Йорк', 40.7128, -74.006, 'New York'),
      city('Лос-Анджелес', 34.0522, -118.2437, 'Los Angeles'),
      city('Чикаго', 41.8781, -87.6298, 'Chicago'),
      city('Сан-Франциско', 37.7749, -122.4194, 'San Francisco'),
      city('Майами', 25.7617, -80.1918, 'Miami'),
    ],
  },
  { name: 'Канада', iso: 'CA', aliases: ['Canada'], cities: [] },
  {
    name: 'Турция',
    iso: 'TR',
    aliases: ['Turkey', 'Türkiye', 'Turkiye'],
    cities: [
      city('Стамбул', 41.0082, 28.9784, 'Istanbul'),
      city('Анкара', 39.9334, 32.8597, 'Ankara'),
      city('Анталья', 36.8969, 30.7133, 'Antalya'),
      city('Измир', 38.4237, 27.1428, 'Izmir'),
    ],
  },
  {
    name: 'Объединённые Арабские Эмираты (ОАЭ)',
    shortName: 'ОАЭ',
    iso: 'AE',
    aliases: ['United Arab Emirates', 'UAE'],
    cities: [
      city('Дубай', 25.2048, 55.2708, 'Dubai'),
      city('Абу-Даби', 24.4539, 54.3773, 'Abu Dhabi'),
      city('Шарджа', 25.3463, 55.4209, 'Sharjah'),
    ],
  },
  {
    name: 'Израиль',
    iso: 'IL',
    aliases: ['Israel'],
    cities: [
      city('Тель-Авив', 32.0853, 34.7818, 'Tel Aviv', 'Tel Aviv-Yafo'),
      city('Иерусалим', 31.7683, 35.2137, 'Jerusalem'),
      city('Хайфа', 32.794, 34.9896, 'Haifa'),
    ],
  },
  { name: 'Таиланд', iso: 'TH', aliases: ['Thailand'], cities: [] },
]

/** Not offered by the pickers; found when somebody types them. */
export const UNLISTED_CITIES: ListedCity[] = [
  city('Рязань', 54.6269, 39.6916),
  city('Калуга', 54.5138, 36.2612),
  city('Владимир', 56.1291, 40.4066),
  city('Липецк', 52.6088, 39.5992),
  city('Томск', 56.4847, 84.9482),
  city('Барнаул', 53.3475, 83.7788),
  city('Кемерово', 55.3547, 86.0884),
]
