/** Pictures of places and meetings in the style of the portraits. */
const INK = '#101010'
/**
 * Each scene below uses it at least once. It and the helpers must stand above `SCENES`, whose
 * strings are built while the module loads.
 */
const YELLOW = '#E4FF1A'

/**
 * Calls `draw` with 0 up to count - 1 and joins without a separator, as the commas of a bare array
 * would end up in the markup. Scenes vary the copies by arithmetic on the index, so each run draws
 * the same: on the upper bookshelf `(index * 17) % 26` gives 0, 17, 8, 25, added to the height and
 * taken from the top, so each book still stands at y 98. The receipt's four zigzags go 29 left
 * each, 116 in all, exactly from x 208 back to 92.
 */
const repeat = (count: number, draw: (index: number) => string): string =>
  Array.from({ length: count }, (_, index) => draw(index)).join('')

/**
 * `x` and `y` mark the left end of the rim, which is 48 wide. The handle comes first so that the
 * body covers its ends, and the saucer last so that it covers the foot. For `cup(70, 92, YELLOW)`
 * the foot is at y 134 and the saucer, centred at 138, spans 132 to 144 and x 58 to 130. A saucer
 * is 72 wide, so cups side by side need a larger step, such as the 92 in `cups`.
 */
const cup = (x: number, y: number, color: string): string => `
  <path d="M${x + 46} ${y + 10} C${x + 66} ${y + 8} ${x + 66} ${y + 32} ${x + 42} ${y + 32}" fill="none"/>
  <path d="M${x} ${y} H${x + 48} C${x + 48} ${y + 26} ${x + 40} ${y + 42} ${x + 24} ${y + 42} C${x + 8} ${y + 42} ${x} ${y + 26} ${x} ${y}Z" fill="${color}"/>
  <ellipse cx="${x + 24}" cy="${y}" rx="24" ry="6" fill="#6B3F23"/>
  <ellipse cx="${x + 24}" cy="${y + 46}" rx="36" ry="6" fill="#FFFFFF"/>`

/**
 * Starts at its lower end and rises 28, bending left and then right. To stand over the middle of a
 * cup it needs the cup's x plus 24, as 54 for the cup at 30.
 */
const steam = (x: number, y: number): string =>
  `<path d="M${x} ${y} C${x - 8} ${y - 10} ${x + 8} ${y - 16} ${x} ${y - 28}" fill="none"/>`

/**
 * `x` and `y` mark the foot, and the rest scales with `size`. The crown is painted over the top of
 * the trunk and must overlap it: at size 52 and foot 150 the trunk ends at y 98, while the crown,
 * centred at 87.6 with radius 32.24, reaches down to about 120.
 */
const tree = (x: number, y: number, size: number, color: string): string => `
  <path d="M${x} ${y} V${y - size}" fill="none" stroke-width="5"/>
  <circle cx="${x}" cy="${y - size * 1.2}" r="${size * 0.62}" fill="${color}"/>`

/**
 * `x` and `y` mark the middle of the base; the tree is 1.9 sizes high and 1.2 wide. In `pond` the
 * sizes cycle through 22, 29 and 36, so the widest is 43.2 and fits the step of 44 without
 * touching its neighbours.
 */
const fir = (x: number, y: number, size: number): string => `
  <path d="M${x} ${y - size * 1.9} L${x + size * 0.6} ${y} H${x - size * 0.6}Z" fill="#2F5D50"/>`

/** On a field of 300 by 200. */
const SCENES = {
  coffee: `
    <rect x="-4" y="-4" width="308" height="208" fill="#F4D9B8"/>
    <rect x="170" y="-4" width="100" height="96" rx="6" fill="#BFE0EE"/><path d="M220 -4 V92 M170 44 H270" fill="none"/>
    <path d="M-4 140 H304 V204 H-4Z" fill="#C08552"/>
    ${cup(70, 92, YELLOW)}${steam(86, 76)}${steam(102, 78)}
    <path d="M178 142 L196 122 H262 L244 142Z" fill="#FFFFFF"/><path d="M196 132 H238" fill="none"/>`,
  cups: `
    <rect x="-4" y="-4" width="308" height="208" fill="#CFE3F2"/>
    <path d="M-4 132 H304 V204 H-4Z" fill="#FFFFFF"/>
    ${cup(30, 88, '#D64545')}${cup(122, 88, YELLOW)}${cup(214, 88, '#7B5EA7')}
    ${steam(54, 72)}${steam(146, 72)}${steam(238, 72)}`,
  table: `
    <rect x="-4" y="-4" width="308" height="208" fill="#E4572E"/>
    ${repeat(6, index => `<path d="M${index * 60 - 20} -4 L${index * 60 - 60} 204" fill="none" stroke="#F2795A" stroke-width="10"/>`)}
    <circle cx="96" cy="104" r="58" fill="#FFFFFF"/><circle cx="96" cy="104" r="40" fill="#F4D9B8"/>
    <path d="M70 100 C82 84 96 116 108 96 C116 84 124 104 118 114 C104 132 78 126 70 100Z" fill="${YELLOW}"/>
    <circle cx="92" cy="112" r="7" fill="#D64545"/><circle cx="108" cy="92" r="6" fill="#6A994E"/>
    <circle cx="222" cy="74" r="40" fill="#FFFFFF"/><circle cx="222" cy="74" r="26" fill="#6A994E"/>
    <path d="M180 150 L268 136 M182 162 L270 150" fill="none" stroke-width="6"/>`,
  games: `
    <rect x="-4" y="-4" width="308" height="208" fill="#7B5EA7"/>
    <path d="M40 170 L96 40 H204 L260 170Z" fill="#F4D9B8"/>
    ${repeat(3, index => `<path d="M${84 - index * 14} ${72 + index * 32} H${216 + index * 14}" fill="none"/>`)}
    <path d="M132 40 L114 170 M168 40 L186 170" fill="none"/>
    <path d="M104 118 C98 104 110 98 112 90 A10 10 0 1 1 122 90 C124 98 136 104 130 118Z" fill="#D64545"/>
    <path d="M170 148 C164 134 176 128 178 120 A10 10 0 1 1 188 120 C190 128 202 134 196 148Z" fill="${YELLOW}"/>
    <rect x="208" y="52" width="42" height="42" rx="8" fill="#FFFFFF" transform="rotate(14 229 73)"/>
    <g fill="${INK}"><circle cx="220" cy="62" r="3"/><circle cx="229" cy="73" r="3"/><circle cx="238" cy="84" r="3"/></g>`,
  park: `
    <rect x="-4" y="-4" width="308" height="208" fill="#CFE3F2"/><circle cx="160" cy="50" r="22" fill="${YELLOW}"/>
    <path d="M-4 138 C60 112 150 122 304 132 V204 H-4Z" fill="#9CC48A"/>
    <path d="M120 204 C140 170 172 160 166 128 H186 C196 160 190 180 200 204Z" fill="#F4D9B8"/>
    ${tree(48, 150, 52, '#6A994E')}${tree(100, 138, 36, '#F2A541')}${tree(246, 150, 46, '#4C8C6B')}
    <path d="M206 166 H262 M210 154 H258 M214 166 V182 M254 166 V182" fill="none" stroke-width="4"/>`,
  pond: `
    <rect x="-4" y="-4" width="308" height="208" fill="#F6D5C0"/><circle cx="70" cy="52" r="20" fill="${YELLOW}"/>
    ${repeat(7, index => fir(18 + index * 44, 112, 22 + (index % 3) * 7))}
    <path d="M-4 112 H304 V204 H-4Z" fill="#2E86AB"/>
    <path d="M20 140 H70 M110 132 H150 M60 170 H120 M220 178 H280" fill="none" stroke="#BFE0EE"/>
    <path d="M176 156 C180 146 192 146 198 150 C200 138 214 138 214 148 L224 150 L214 154 C212 166 184 168 176 156Z" fill="#FFFFFF"/>`,
  bridge: `
    <rect x="-4" y="-4" width="308" height="208" fill="#F3E3A1"/>
    ${repeat(8, index => `<rect x="${index * 38 - 4}" y="${70 + ((index * 29) % 34)}" width="38" height="80" fill="${['#FFFFFF', '#F4B6A2', '#D7C9EC'][index % 3]}"/>`)}
    <path d="M136 84 V54 L150 30 L164 54 V84Z" fill="#D64545"/><path d="M150 30 V14" fill="none"/>
    <path d="M-4 140 H304 V204 H-4Z" fill="#4A8FB5"/>
    <path d="M-4 150 C70 104 230 104 304 150 V164 C230 122 70 122 -4 164Z" fill="${YELLOW}"/>
    ${repeat(5, index => `<path d="M${50 + index * 50} ${[136, 125, 121, 125, 136][index]} V150" fill="none"/>`)}`,
  track: `
    <rect x="-4" y="-4" width="308" height="208" fill="#9CC48A"/>
    <path d="M-10 210 C20 70 120 30 310 20 V96 C200 102 130 130 116 210Z" fill="#E4572E"/>
    <path d="M32 208 C54 92 150 54 306 45 M74 208 C92 112 170 78 306 70" fill="none" stroke="#FFFFFF"/>
    <path d="M168 176 C164 160 176 156 186 150 L204 132 L214 144 C226 152 252 150 262 158 C270 164 270 176 264 176Z" fill="${YELLOW}"/>
    <path d="M168 176 H266 V184 H168Z" fill="#FFFFFF"/><path d="M202 144 L212 152 M194 150 L204 158" fill="none"/>`,
  books: `
    <rect x="-4" y="-4" width="308" height="208" fill="#DCE8C8"/>
    <path d="M-4 98 H304 V108 H-4Z M-4 188 H304 V204 H-4Z" fill="#C08552"/>
    ${repeat(11, index => `<rect x="${14 + index * 25}" y="${98 - 56 - ((index * 17) % 26)}" width="${index === 6 ? 14 : 22}" height="${56 + ((index * 17) % 26)}" fill="${['#D64545', '#FFFFFF', '#2E86AB', YELLOW, '#7B5EA7'][index % 5]}"/>`)}
    ${repeat(6, index => `<rect x="${24 + index * 24}" y="${188 - 50 - ((index * 13) % 20)}" width="20" height="${50 + ((index * 13) % 20)}" fill="${['#F2A541', '#4C8C6B', '#FFFFFF'][index % 3]}"/>`)}
    <path d="M190 180 C204 172 218 172 230 180 C242 172 256 172 270 180 V146 C256 138 242 138 230 146 C218 138 204 138 190 146Z" fill="#FFFFFF"/><path d="M230 146 V180" fill="none"/>`,
  frames: `
    <rect x="-4" y="-4" width="308" height="208" fill="#D64545"/><path d="M-4 166 H304 V204 H-4Z" fill="#F4D9B8"/>
    <rect x="30" y="34" width="84" height="100" fill="${YELLOW}"/><rect x="42" y="46" width="60" height="76" fill="#BFE0EE"/>
    <path d="M42 122 L62 84 L78 106 L88 92 L102 122Z" fill="#4C8C6B"/>
    <rect x="134" y="24" width="60" height="60" fill="#FFFFFF"/><circle cx="164" cy="54" r="18" fill="#F2A541"/>
    <rect x="134" y="98" width="60" height="44" fill="#7B5EA7"/><path d="M140 134 C152 106 172 106 188 134" fill="none" stroke="${YELLOW}"/>
    <rect x="214" y="40" width="60" height="92" fill="#FFFFFF"/><path d="M230 120 V74 C230 58 258 58 258 74 V120" fill="#2E86AB"/>`,
  cinema: `
    <rect x="-4" y="-4" width="308" height="208" fill="#34384A"/>
    <path d="M48 20 H252 V112 H48Z" fill="#FFFFFF"/><path d="M134 46 L176 66 L134 86Z" fill="${YELLOW}"/>
    ${repeat(6, index => `<path d="M${14 + index * 48} 178 V150 C${14 + index * 48} 136 ${50 + index * 48} 136 ${50 + index * 48} 150 V178Z" fill="#D64545"/>`)}
    ${repeat(7, index => `<path d="M${-14 + index * 48} 206 V180 C${-14 + index * 48} 166 ${24 + index * 48} 166 ${24 + index * 48} 180 V206Z" fill="#B23A48"/>`)}`,
  receipt: `
    <rect x="-4" y="-4" width="308" height="208" fill="#C08552"/>
    <g transform="rotate(-5 150 100)">
      <path d="M92 14 H208 V178 ${repeat(4, () => 'l-14.5 9 l-14.5 -9 ')}Z" fill="#FFFFFF"/>
      <path d="M126 34 H174" fill="none" stroke-width="5"/>
      ${repeat(5, index => `<path d="M106 ${58 + index * 15} h${34 + ((index * 17) % 26)} M178 ${58 + index * 15} h16" fill="none"/>`)}
      <rect x="102" y="138" width="96" height="24" rx="4" fill="${YELLOW}"/>
      <path d="M112 150 h26 M166 150 h22" fill="none" stroke-width="4"/>
    </g>`,
  train: `
    <rect x="-4" y="-4" width="308" height="208" fill="#BFE0EE"/><path d="M-4 160 H304 V204 H-4Z" fill="#DCE8C8"/>
    <circle cx="258" cy="40" r="18" fill="${YELLOW}"/>
    <path d="M-4 76 H206 C240 76 262 106 268 146 H-4Z" fill="#FFFFFF"/><path d="M-4 120 H262 L268 146 H-4Z" fill="#D64545"/>
    ${repeat(4, index => `<rect x="${12 + index * 46}" y="88" width="34" height="22" rx="4" fill="#34495E"/>`)}
    <path d="M206 88 C224 90 236 100 242 112 H206Z" fill="${YELLOW}"/>
    <circle cx="52" cy="152" r="11" fill="#FFFFFF"/><circle cx="140" cy="152" r="11" fill="#FFFFFF"/><circle cx="222" cy="152" r="11" fill="#FFFFFF"/>
    <path d="M-4 164 H304" fill="none" stroke-width="5"/>`,
}

/**
 * Follows the keys of `SCENES`, so a new entry there is all it takes to add a scene.
 */
export type SceneName = keyof typeof SCENES
/**
 * `Object.keys` is typed as plain strings, hence the cast. `draw` walks this list and puts each
 * name into a file name, so renaming a key renames its picture.
 */
export const SCENE_NAMES = Object.keys(SCENES) as SceneName[]

/**
 * The group sets the ink line for all shapes, and a shape overrides it where it needs another
 * colour or width. Each background starts at -4 and is 308 by 208, so its own outline, 1.25 to
 * either side of the edge, falls outside the 300 by 200 view and leaves no frame; shapes that run
 * to the edge go to -4 or 304 for the same reason. Rendered at 768 by 512, one unit is 2.56
 * pixels.
 */
export const scene = (name: SceneName): string => `
  <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 200">
    <g stroke="${INK}" stroke-width="2.5" stroke-linejoin="round" stroke-linecap="round">${SCENES[name]}</g>
  </svg>`
