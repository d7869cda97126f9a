/** A picture of the school in the drawing's own few shapes; the hue of the sky and the number tell them apart. */
const scene = (hue: number, people: number) => {
  // With no people the array is empty and the scene ends at the grass, as for the school gate.
  const heads = Array.from({ length: people }, (_, index) => {
    // Divides 520 units among the people, so a larger group stands closer together within the 640
    // wide view. Five people stand 104 apart, from x = 60 to x = 476.
    const x = 60 + index * (520 / Math.max(1, people));
    // Steps of 43 degrees give neighbours clearly different shirts. For hue 265 the first is (265
    // + 130) % 360 = 35.
    const shirt = `hsl(${(hue + 130 + index * 43) % 360} 55% 45%)`;
    return `<g transform="translate(${x} ${330 + (index % 2) * 16})"><path fill="${shirt}" d="M-26 100c0-44 8-62 26-62s26 18 26 62z"/><circle cy="14" r="18" fill="#8a5a3b"/><path fill="#231815" d="M-18 12a18 18 0 0 1 36 0c-8-8-28-8-36 0z"/></g>`;
  });
  // Later shapes cover earlier ones, so the order runs from the sky forward to the people. The
  // remainder keeps the sun between x = 90 and 549: hue 205 gives 615 % 460 = 155, so it stands at
  // 245.
  return `<path fill="hsl(${hue} 60% 78%)" d="M0 0h640v480H0z"/><circle cx="${90 + ((hue * 3) % 460)}" cy="90" r="42" fill="#fff4c9"/><path fill="hsl(${hue + 40} 28% 58%)" d="M0 260q160-120 320-40t320-30v290H0z"/><path fill="#f3ead7" d="M170 170h300v160H170z"/><path fill="#155a46" d="M150 172l170-74 170 74z"/><path fill="hsl(${hue} 35% 45%)" d="M196 200h44v44h-44zM400 200h44v44h-44zM298 230h44v100h-44z"/><path fill="#7fa05a" d="M0 330h640v150H0z"/>${heads.join('')}`;
};

/**
 * Holds the inner shapes alone, like the result of a scene, because the svg element around them is
 * added once for all the pictures below.
 */
const map =
  '<path fill="#eef1e6" d="M0 0h640v480H0z"/><path stroke="#fff" stroke-width="22" d="M0 140h640M210 0v480M0 360l640-60"/><path stroke="#d99a2b" stroke-width="8" fill="none" d="M60 140h150v190l330-26"/><path fill="#9e2a35" d="M540 304c-34-40-44-56-44-78a44 44 0 0 1 88 0c0 22-10 38-44 78z"/>';

const SCENES: readonly [name: string, hue: number, people: number][] = [
  ['school-gate.svg', 205, 0],
  ['science-fair.svg', 265, 5],
  ['football-final.svg', 190, 7],
  ['reading-corner.svg', 30, 3],
  ['graduation.svg', 330, 8],
  ['choir.svg', 350, 9],
  ['flag-day.svg', 95, 6],
  ['piassa-campus.svg', 220, 1],
  ['tree-planting.svg', 140, 4],
  ['parents-evening.svg', 240, 4],
];

/** What the communications officer has put into the library so far. */
export const PICTURES: readonly { name: string; content: Blob }[] = [
  { name: 'map-to-the-bole-campus.svg', drawing: map },
  ...SCENES.map(([name, hue, people]) => ({ name, drawing: scene(hue, people) })),
].map(({ name, drawing }) => ({
  name,
  content: new Blob([`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 640 480">${drawing}</svg>`], {
    type: 'image/svg+xml',
  }),
}));
