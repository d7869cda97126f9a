/** What the school's quizzes and the national papers ask, by subject: the question, the right answer, three wrong ones. */
type Question = readonly [ask: string, right: string, ...wrong: string[]];

/**
 * The keys are the subject codes that questionsOn is asked for. Mathematics has no entry, since
 * its questions are calculated, and a code that is not here yields an empty list. The lists hold
 * four to eight questions, so a higher count simply gets all there are.
 */
const QUESTIONS: Record<string, readonly Question[]> = {
  AMH: [
    ['“ሰማይ” የሚለው ቃል ተቃራኒ የትኛው ነው?', 'ምድር', 'ደመና', 'ፀሐይ', 'ኮከብ'],
    ['“ልጆቹ ኳስ ይጫወታሉ።” በዚህ ዓረፍተ ነገር ባለቤቱ ማን ነው?', 'ልጆቹ', 'ኳስ', 'ይጫወታሉ', 'የለም'],
    ['“መጽሐፍ” ሲበዛ ምን ይሆናል?', 'መጻሕፍት', 'መጽሐፌ', 'መጽሐፉ', 'ጸሐፊ'],
    ['ከሚከተሉት ግሥ የሆነው የትኛው ነው?', 'ሮጠ', 'ቤት', 'ቆንጆ', 'ትናንት'],
  ],
  ENG: [
    ['She ___ to school every day.', 'walks', 'walk', 'walking', 'have walked'],
    ['If it rains tomorrow, we ___ at home.', 'will stay', 'stayed', 'would have stayed', 'staying'],
    ['The letter ___ by the principal yesterday.', 'was signed', 'signed', 'is signing', 'has sign'],
    ['Which word means the same as “rapid”?', 'quick', 'quiet', 'heavy', 'late'],
    ['Neither the teacher nor the pupils ___ late.', 'were', 'was', 'is', 'has been'],
    ['He asked me where I ___.', 'lived', 'do live', 'living', 'am live'],
    ['Which of these sentences is a question?', 'Have you eaten?', 'You have eaten.', 'Eat now!', 'I ate.'],
    ['The opposite of “generous” is ___.', 'mean', 'kind', 'rich', 'gentle'],
  ],
  PHY: [
    ['What is the unit of force?', 'newton', 'joule', 'watt', 'pascal'],
    [
      'A car travels 150 km in 3 hours. How fast is it on average?',
      '50 km/h',
      '45 km/h',
      '150 km/h',
      '450 km/h',
    ],
    ['Which of these is a vector?', 'velocity', 'mass', 'time', 'temperature'],
    [
      'What opposes the motion of a box that is pushed over the floor?',
      'friction',
      'gravity',
      'light',
      'sound',
    ],
    ['A current of 2 A flows through 6 Ω. What is the voltage?', '12 V', '3 V', '8 V', '4 V'],
    ['Sound cannot travel through ___.', 'a vacuum', 'water', 'steel', 'air'],
  ],
  CHE: [
    ['Which particle of an atom has a negative charge?', 'electron', 'proton', 'neutron', 'nucleus'],
    ['What is the chemical formula of table salt?', 'NaCl', 'KCl', 'NaOH', 'HCl'],
    ['A solution with a pH of 3 is ___.', 'acidic', 'basic', 'neutral', 'a salt'],
    ['How many atoms does one molecule of H₂SO₄ have?', '7', '3', '6', '4'],
    ['Which gas do we breathe out more of than we breathe in?', 'carbon dioxide', 'oxygen', 'helium', 'neon'],
  ],
  BIO: [
    ['Where in a plant cell does photosynthesis happen?', 'chloroplast', 'nucleus', 'cell wall', 'vacuole'],
    ['Which blood cells fight infections?', 'white blood cells', 'red blood cells', 'platelets', 'plasma'],
    ['Malaria is carried from person to person by ___.', 'mosquitoes', 'flies', 'water', 'lice'],
    ['What do enzymes do?', 'speed up reactions', 'store energy', 'carry oxygen', 'build bones'],
    ['Which organ filters the blood?', 'the kidney', 'the heart', 'the lung', 'the stomach'],
  ],
  GEO: [
    [
      'Which is the highest mountain of Ethiopia?',
      'Ras Dashen',
      'Mount Tullu Dimtu',
      'Mount Guna',
      'Mount Batu',
    ],
    ['Where does the Blue Nile begin?', 'Lake Tana', 'Lake Ziway', 'Lake Abaya', 'Lake Chamo'],
    ['On a map of 1 : 50,000, how long is 1 km?', '2 cm', '5 cm', '1 cm', '20 cm'],
    ['Which depression lies more than 100 m below the sea?', 'Danakil', 'Ogaden', 'Gambela', 'Borena'],
  ],
  HIS: [
    ['In which year was the battle of Adwa?', '1896', '1868', '1906', '1936'],
    ['Which kingdom put up the great stelae?', 'Aksum', 'Kaffa', 'Adal', 'Ifat'],
    ['Who had the churches of Lalibela carved?', 'King Lalibela', 'King Ezana', 'Fasiledes', 'Menelik II'],
    [
      'In which city was the Organisation of African Unity founded?',
      'Addis Ababa',
      'Accra',
      'Cairo',
      'Lagos',
    ],
  ],
  ECO: [
    [
      'When the price of a good rises, people usually buy ___.',
      'less of it',
      'more of it',
      'the same',
      'none',
    ],
    ['What is inflation?', 'a general rise of prices', 'a tax', 'a loan', 'a fall of wages'],
    ['Which of these is a cost that does not change with output?', 'rent', 'flour', 'packing', 'transport'],
    ['What a country sells abroad are its ___.', 'exports', 'imports', 'tariffs', 'reserves'],
  ],
  SCI: [
    ['Which force pulls everything to the ground?', 'gravity', 'magnetism', 'friction', 'pressure'],
    ['Water boils at sea level at ___.', '100 °C', '90 °C', '80 °C', '120 °C'],
    ['Which of these is a renewable source of energy?', 'wind', 'coal', 'petrol', 'natural gas'],
    ['What do plants take from the air to make food?', 'carbon dioxide', 'oxygen', 'nitrogen', 'dust'],
  ],
  SOC: [
    ['How many months has the Ethiopian calendar?', '13', '12', '10', '14'],
    ['What is grown in Kaffa and drunk all over the world?', 'coffee', 'tea', 'cocoa', 'wheat'],
    ['Who makes the laws in a federation?', 'the parliament', 'the courts', 'the police', 'the banks'],
    ['Rain that runs off a bare hill causes ___.', 'erosion', 'drought', 'earthquakes', 'frost'],
  ],
};

/** Sums, for as many questions of mathematics as somebody wants. */
const sum = (number: number): Question => {
  // The first number grows by 3 each time, so it never repeats, while the second runs through 4 to
  // 10 and is never zero. Number 1 gives a = 10 and b = 5.
  const [a, b] = [number * 3 + 7, (number % 7) + 4];
  // All four forms are built and the remainder picks one, so they take turns. Number 1 takes the
  // second: 5x + 1 = 51, with the answer 10. Number 3 takes the last: 70% of 160 is 112. The const
  // assertion keeps each pair a tuple, so that the answer is known to be a number below.
  const [ask, right] = (
    [
      [`What is ${a} × ${b}?`, a * b],
      [`Solve for x: ${b}x + ${number} = ${a * b + number}`, a],
      [`A book costs ${a * 10} birr. What do ${b} books cost?`, a * b * 10],
      [`What is ${b * 10}% of ${a * 10}?`, a * b],
    ] as const
  )[number % 4];
  // Offset 0 comes first because a Question has its right answer straight after the text. As b is
  // at least 4, the four answers always differ; for number 1 they are 10, 15, 5 and 20. The cast
  // is needed because map returns a plain array, not the tuple that the type asks for.
  return [ask, ...[0, b, -b, 2 * b].map(off => String(right + off))] as unknown as Question;
};

/**
 * A question ready to be shown, with the answers mixed; right is a position in options, counted
 * from zero, so the two must be changed together.
 */
export interface Choice {
  ask: string;
  options: string[];
  /** The place of the right one. */
  right: number;
}

/** So many questions on a subject at most, the right answer now here, now there. */
export const questionsOn = (code: string, count: number): Choice[] =>
  (code === 'MAT' ? Array.from({ length: count }, (_, index) => sum(index + 1)) : (QUESTIONS[code] ?? []))
    .slice(0, count)
    .map(([ask, answer, ...wrong], index) => {
      // The place depends on the position in the list and the length of the text, not on chance,
      // so the same call gives the same order each time. The question on the unit of force is
      // first and has 26 characters: 26 % 4 = 2, which puts newton third. Rewording a question can
      // move its right answer. Adding 1 to the number of wrong ones lets the right one come last
      // too.
      const right = (index * 3 + ask.length) % (wrong.length + 1);
      // Inserts the answer without removing anything, as the 0 says, so the wrong ones keep their
      // order: joule, watt, newton, pascal. toSpliced returns a new array instead of changing the
      // one it is called on.
      return { ask, options: wrong.toSpliced(right, 0, answer), right };
    });
