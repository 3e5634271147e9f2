/** The portraits of the sample people, put together from a few drawn parts. */
import type { PersonKey } from '../../people/sample'

/**
 * Inherited from the one group in `face`, so a part names its own stroke only to differ, as the
 * freckles do.
 */
const INK = '#101010'
/**
 * One tone fills the neck, both ears and the head, so only ink lines part them.
 */
const SKIN = { light: '#FFDCC2', rosy: '#F9C9AE', warm: '#EDB48E', tan: '#D99A6C', deep: '#B97748' }
/**
 * The same colour fills both hair layers and either beard, so a bald person needs one too: for
 * oleg, 'white' shows only in the beard.
 */
const HAIR = {
  black: '#26211F',
  brown: '#5B3A29',
  chestnut: '#8A4B2A',
  red: '#D2632B',
  blond: '#F0C66B',
  grey: '#B9BBB6',
  white: '#EDEDE6',
}

/** What lies behind the head, and what lies on it. */
const HAIRCUTS = {
  bald: [``, ``],
  buzz: [``, `M29 46 C28 26 38 20 50 20 C62 20 72 26 71 46 C68 34 60 30 50 30 C40 30 32 34 29 46Z`],
  short: [``, `M28 48 C24 24 38 15 52 16 C68 17 76 28 72 48 C70 40 67 36 62 33 C52 36 38 34 32 36 C30 40 29 44 28 48Z`],
  quiff: [
    ``,
    `M29 46 C27 34 30 28 34 26 C34 14 54 8 66 16 C74 20 74 32 71 46 C69 38 66 34 60 33 C50 33 40 32 33 36 C31 39 30 42 29 46Z`,
  ],
  side: [``, `M28 50 C24 26 36 15 52 16 C70 17 77 32 72 52 C71 42 68 36 64 32 C56 38 42 40 33 38 C30 42 29 46 28 50Z`],
  curly: [
    `M26 58 C16 52 18 40 24 36 C20 24 32 14 42 18 C50 8 64 12 66 20 C78 20 84 34 78 42 C84 52 78 60 74 60Z`,
    `M29 44 C28 36 34 32 38 34 C42 28 50 30 52 33 C58 28 66 32 66 36 C70 36 72 40 71 44 C78 38 74 24 64 22 C60 14 46 12 40 20 C28 20 22 34 29 44Z`,
  ],
  bob: [
    `M24 70 C18 40 24 14 50 14 C76 14 82 40 76 70 C70 74 62 72 62 66 L38 66 C38 72 30 74 24 70Z`,
    `M29 48 C30 34 38 30 46 28 C54 34 64 34 71 48 C74 28 64 18 50 18 C36 18 26 28 29 48Z`,
  ],
  bangs: [
    `M24 72 C18 40 22 13 50 13 C78 13 82 40 76 72 C70 75 64 72 63 66 L37 66 C36 72 30 75 24 72Z`,
    `M28 46 C26 28 36 17 50 17 C64 17 74 28 72 46 C66 42 60 42 56 43 C48 41 36 42 28 46Z`,
  ],
  long: [
    `M20 96 C22 76 20 60 23 42 C25 22 36 13 50 13 C64 13 75 22 77 42 C80 60 78 76 80 96Z`,
    `M29 50 C28 38 36 32 50 24 C60 34 68 36 71 50 C76 30 66 17 50 17 C34 17 24 30 29 50Z`,
  ],
  wavy: [
    `M20 90 C12 80 22 70 18 58 C14 46 24 40 26 32 C30 18 40 13 50 13 C60 13 70 18 74 32 C76 40 86 46 82 58 C78 70 88 80 80 90Z`,
    `M29 50 C30 38 42 36 46 26 C54 36 68 36 71 50 C76 32 68 17 50 17 C32 17 24 32 29 50Z`,
  ],
  bun: [
    `M50 2 C60 2 64 9 61 16 L39 16 C36 9 40 2 50 2Z`,
    `M29 46 C29 34 38 30 50 29 C62 30 71 34 71 46 C76 26 64 14 50 14 C36 14 24 26 29 46Z`,
  ],
  ponytail: [
    `M68 26 C84 22 90 40 84 62 C82 72 76 74 76 66 C80 52 76 44 70 42Z`,
    `M29 47 C30 34 40 30 48 26 C58 32 66 34 71 47 C75 27 65 15 50 15 C35 15 25 27 29 47Z`,
  ],
  braids: [
    `M27 40 C18 52 26 60 20 70 C16 78 24 84 20 94 L32 94 C36 84 28 78 32 70 C36 60 30 52 34 44Z M73 40 C82 52 74 60 80 70 C84 78 76 84 80 94 L68 94 C64 84 72 78 68 70 C64 60 70 52 66 44Z`,
    `M29 47 C30 36 44 34 50 22 C56 34 70 36 71 47 C76 28 66 15 50 15 C34 15 24 28 29 47Z`,
  ],
} satisfies Record<string, [back: string, front: string]>

/**
 * `full` reaches down to y 82, past the chin at 78, and covers the place of the mouth, so it is
 * painted before the mouth. `moustache` sits on the upper lip and is painted after it.
 */
const BEARDS = {
  full: `M30 54 C30 76 40 82 50 82 C60 82 70 76 70 54 C68 60 64 62 60 61 C54 58 46 58 40 61 C36 62 32 60 30 54Z`,
  moustache: `M38 63 C42 58 48 58 50 60 C52 58 58 58 62 63 C56 66 53 65 50 63 C47 65 44 66 38 63Z`,
} as const

/**
 * The choices that `face` turns into one portrait. Types taken from the tables with `keyof` make a
 * new colour or haircut usable as soon as it has an entry, and a misspelt one a type error.
 */
interface Look {
  skin: keyof typeof SKIN
  hair: keyof typeof HAIR
  cut: keyof typeof HAIRCUTS
  /**
   * Goes into a `fill` as it stands, like `ground`; the type takes any string, so a mistyped
   * colour is not caught.
   */
  shirt: string
  ground: string
  beard?: keyof typeof BEARDS
  glasses?: 'round' | 'square'
  /**
   * One at most, so a cap and freckles cannot go together.
   */
  extra?: 'earrings' | 'cap' | 'beanie' | 'freckles' | 'headband'
  /**
   * When left out, `face` takes the third mouth, `smile`.
   */
  smile?: 'open' | 'calm'
}

/**
 * Stands above `LOOKS` and `EXTRAS`, which read it while the module loads; below them the import
 * would throw.
 */
const YELLOW = '#E4FF1A'
const WHITE = '#FFFFFF'

/**
 * The `Record` type asks for an entry for each person, so a key added to the sample without a look
 * fails the type check rather than the lookup in `face`.
 */
const LOOKS: Record<PersonKey, Look> = {
  masha: { skin: 'rosy', hair: 'chestnut', cut: 'bangs', shirt: YELLOW, ground: '#BFD9C9', smile: 'open' },
  lev: { skin: 'light', hair: 'brown', cut: 'quiff', shirt: '#2F5D50', ground: '#F4D9B8', glasses: 'round' },
  anya: { skin: 'light', hair: 'blond', cut: 'long', shirt: '#D64545', ground: '#CFE3F2', extra: 'beanie' },
  ilya: { skin: 'warm', hair: 'black', cut: 'short', shirt: '#F2A541', ground: '#D9D4F2', beard: 'full' },
  katya: { skin: 'rosy', hair: 'red', cut: 'curly', shirt: WHITE, ground: '#B9D4DB', extra: 'freckles', smile: 'open' },
  timur: { skin: 'tan', hair: 'black', cut: 'buzz', shirt: YELLOW, ground: '#E8C9BC', smile: 'open' },
  sonya: { skin: 'light', hair: 'black', cut: 'bob', shirt: '#7B5EA7', ground: '#F3E3A1', glasses: 'round' },
  dima: { skin: 'rosy', hair: 'brown', cut: 'side', shirt: '#34495E', ground: '#DDE7D2' },
  olya: { skin: 'rosy', hair: 'blond', cut: 'ponytail', shirt: '#4C8C6B', ground: '#F6D5D5', smile: 'open' },
  pasha: { skin: 'light', hair: 'red', cut: 'quiff', shirt: '#2E86AB', ground: '#F1E6C8', extra: 'freckles' },
  lena: { skin: 'warm', hair: 'brown', cut: 'wavy', shirt: '#E4572E', ground: '#D5E5DE', extra: 'earrings' },
  artem: { skin: 'light', hair: 'chestnut', cut: 'curly', shirt: '#101010', ground: '#FFE08A', glasses: 'square' },
  nastya: { skin: 'light', hair: 'brown', cut: 'braids', shirt: '#C08552', ground: '#CBD9EE' },
  grisha: {
    skin: 'rosy',
    hair: 'black',
    cut: 'side',
    shirt: WHITE,
    ground: '#E3C8E0',
    beard: 'moustache',
    glasses: 'square',
  },
  vera: {
    skin: 'rosy',
    hair: 'grey',
    cut: 'bun',
    shirt: '#5B3A6B',
    ground: '#DCE8C8',
    glasses: 'round',
    extra: 'earrings',
  },
  kostya: { skin: 'warm', hair: 'brown', cut: 'bald', shirt: '#3D7068', ground: '#F2D2A9', beard: 'full' },
  alina: {
    skin: 'warm',
    hair: 'black',
    cut: 'long',
    shirt: '#F2F2F2',
    ground: '#F2B8A2',
    extra: 'earrings',
    smile: 'open',
  },
  misha: {
    skin: 'light',
    hair: 'blond',
    cut: 'short',
    shirt: '#D64545',
    ground: '#C9E0E0',
    extra: 'headband',
    smile: 'open',
  },
  zhenya: { skin: 'light', hair: 'black', cut: 'bangs', shirt: '#101010', ground: '#F4B6C2', extra: 'earrings' },
  ruslan: {
    skin: 'tan',
    hair: 'black',
    cut: 'quiff',
    shirt: '#6A994E',
    ground: '#EAD9C4',
    beard: 'full',
    smile: 'open',
  },
  dasha: {
    skin: 'light',
    hair: 'red',
    cut: 'bun',
    shirt: '#2E86AB',
    ground: '#FFF0A8',
    extra: 'freckles',
    smile: 'open',
  },
  nikita: { skin: 'rosy', hair: 'blond', cut: 'side', shirt: '#B4431A', ground: '#C8D0E8', beard: 'moustache' },
  ira: { skin: 'rosy', hair: 'chestnut', cut: 'ponytail', shirt: YELLOW, ground: '#C5DCC0', extra: 'headband' },
  vadim: { skin: 'rosy', hair: 'grey', cut: 'short', shirt: '#34495E', ground: '#DADADA', smile: 'calm' },
  polina: { skin: 'light', hair: 'brown', cut: 'bob', shirt: '#F2A541', ground: '#D7C9EC', glasses: 'round' },
  oleg: { skin: 'rosy', hair: 'white', cut: 'bald', shirt: '#4A6FA5', ground: '#EBDDC5', beard: 'full', extra: 'cap' },
  aigul: { skin: 'warm', hair: 'black', cut: 'braids', shirt: '#D1495B', ground: '#BEE3D4', smile: 'open' },
  fedya: { skin: 'light', hair: 'brown', cut: 'curly', shirt: '#6A994E', ground: '#F5C9A6', smile: 'open' },
  yulia: { skin: 'light', hair: 'blond', cut: 'wavy', shirt: '#D64545', ground: '#CCE5DF', smile: 'open' },
  sergey: { skin: 'warm', hair: 'brown', cut: 'buzz', shirt: '#101010', ground: '#E4F0B0', beard: 'moustache' },
}

/**
 * Fitted to the eyes at (41, 50) and (59, 50). The round lenses have radius 7, so their inner
 * edges lie at x 48 and 52, just where the bridge starts and ends. The shapes carry no fill of
 * their own: `face` wraps them in a group with `fill="none"`, without which SVG would fill them
 * black over the eyes.
 */
const GLASSES = {
  round: `<circle cx="41" cy="50" r="7"/><circle cx="59" cy="50" r="7"/><path d="M48 49 C49 48 51 48 52 49"/>`,
  square: `<rect x="33" y="44.5" width="15" height="11" rx="3"/><rect x="52" y="44.5" width="15" height="11" rx="3"/><path d="M48 49 H52"/>`,
}

/**
 * Placed in the coordinates of the head. The earrings share x 28.5 and 71.5 with the ears and hang
 * at y 61, under their lower edge at 56.5. The freckles turn the stroke off because the inherited
 * line, 2.2 wide, would swallow dots only 1.8 across.
 */
const EXTRAS = {
  earrings: `<circle cx="28.5" cy="61" r="2.2" fill="${YELLOW}"/><circle cx="71.5" cy="61" r="2.2" fill="${YELLOW}"/>`,
  freckles: `<g fill="#B4633A" stroke="none"><circle cx="37" cy="58" r="0.9"/><circle cx="40" cy="60" r="0.9"/><circle cx="60" cy="60" r="0.9"/><circle cx="63" cy="58" r="0.9"/></g>`,
  cap: `<path d="M27 38 C27 20 38 13 50 13 C62 13 73 20 73 38 C60 33 40 33 27 38Z" fill="#4A6FA5"/><path d="M27 38 C40 32 62 32 84 40 C72 42 50 40 27 38Z" fill="#3B5A88"/>`,
  beanie: `<path d="M27 36 C26 18 38 11 50 11 C62 11 74 18 73 36Z" fill="#D64545"/><rect x="25" y="31" width="50" height="9" rx="4" fill="#F26B5E"/><circle cx="50" cy="9" r="5" fill="${WHITE}"/>`,
  headband: `<path d="M28 37 C38 30 62 30 72 37 L72 42 C62 35 38 35 28 42Z" fill="${YELLOW}"/>`,
}

/**
 * `calm` and `smile` are open lines and need `fill="none"`, since SVG fills even an unclosed path,
 * in black by default. `open` is a closed shape filled as teeth.
 */
const MOUTHS = {
  open: `<path d="M42 64 C46 66 54 66 58 64 C57 72 43 72 42 64Z" fill="${WHITE}"/>`,
  calm: `<path d="M44 67 C48 68 52 68 56 66" fill="none"/>`,
  smile: `<path d="M43 65 C47 70 53 70 57 65" fill="none"/>`,
}

/**
 * Looks up the parts of one person and stacks them into SVG text, which `draw` renders. Nothing is
 * random or kept between calls, so the same look gives the same markup.
 */
export function face(person: PersonKey): string {
  const { skin, hair, cut, shirt, ground, beard, glasses, extra, smile = 'smile' } = LOOKS[person]
  // An empty string becomes a path with an empty `d`, which draws nothing. Short cuts have no back
  // layer this way, and `bald` has neither, without a special case below.
  const [back, front] = HAIRCUTS[cut]
  const hairColor = HAIR[hair]
  // SVG paints in order, so later parts cover earlier ones: back hair, neck, shirt, ears, head,
  // full beard, freckles, front hair, features, mouth, moustache, glasses, and last the other
  // extras. A hat therefore covers the hair, while freckles stay under it. The view box shows x 7
  // to 93 and y 3 to 89 of a field of 100, so the shirt, drawn down to 104, runs off the lower
  // edge without a visible hem.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="7 3 86 86">
    <rect width="100" height="100" fill="${ground}"/>
    <g stroke="${INK}" stroke-width="2.2" stroke-linejoin="round" stroke-linecap="round">
      <path d="${back}" fill="${hairColor}"/>
      <path d="M42 68 L42 84 L58 84 L58 68Z" fill="${SKIN[skin]}"/>
      <path d="M12 104 C12 88 26 82 41 80 C44 88 56 88 59 80 C74 82 88 88 88 104Z" fill="${shirt}"/>
      <circle cx="28.5" cy="52" r="4.5" fill="${SKIN[skin]}"/>
      <circle cx="71.5" cy="52" r="4.5" fill="${SKIN[skin]}"/>
      <path d="M29 46 C29 28 38 21 50 21 C62 21 71 28 71 46 C71 66 62 78 50 78 C38 78 29 66 29 46Z" fill="${SKIN[skin]}"/>
      ${beard === 'full' ? `<path d="${BEARDS.full}" fill="${hairColor}"/>` : ''}
      ${extra === 'freckles' ? EXTRAS.freckles : ''}
      <path d="${front}" fill="${hairColor}"/>
      <path d="M37 42.5 C39 41 43 41 45 42.500 M55 42.5 C57 41 61 41 63 42.500 M50 52 C48.500 56 48.500 58 51 58" fill="none"/>
      <circle cx="41" cy="50" r="1.6" fill="${INK}"/><circle cx="59" cy="50" r="1.6" fill="${INK}"/>
      ${MOUTHS[smile]}
      ${beard === 'moustache' ? `<path d="${BEARDS.moustache}" fill="${hairColor}"/>` : ''}
      ${glasses ? `<g fill="none">${GLASSES[glasses]}</g>` : ''}
      ${extra && extra !== 'freckles' ? EXTRAS[extra] : ''}
    </g>
  </svg>`
}
