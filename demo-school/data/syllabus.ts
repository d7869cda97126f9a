/** What is taught in each subject, chapter by chapter, as the teachers typed it: some number their chapters. */
export const CHAPTERS: Record<string, readonly string[]> = {
  AMH: ['ምዕራፍ 1. ማንበብና መረዳት', 'ምዕራፍ 2. ሰዋስው', 'ምዕራፍ 3. ግጥም', 'ምዕራፍ 4. ድርሰት መጻፍ'],
  ENG: ['Reading a story', 'The past tenses', 'Letters and e-mails', 'Talking about the future', 'Debating'],
  MAT: [
    'Unit 1: The number system',
    'Unit 2: Solving equations',
    'Unit 3: Sets and functions',
    'Unit 4: Geometry and measurement',
    'Unit 5: Statistics and probability',
  ],
  ORO: ['Dubbisuu', 'Caasluga', 'Barreeffama', 'Afoola'],
  ENV: ['Our home and school', 'Plants and animals', 'Water and soil', 'Staying healthy'],
  ART: ['Colours and shapes', 'Songs of Ethiopia', 'Clay and paper'],
  PE: ['Running and jumping', 'Ball games', 'Gymnastics', 'First aid'],
  SCI: ['Measuring', 'Matter and its states', 'Living things', 'Energy around us', 'The solar system'],
  SOC: ['Maps', 'The peoples of Ethiopia', 'Trade and markets', 'Government and law'],
  CIT: ['Rights and duties', 'The constitution', 'Living together', 'Taking part'],
  ICT: ['Parts of a computer', 'Writing and tables', 'The internet', 'First programs'],
  PHY: ['1. Vectors', '2. Motion in one dimension', '3. Forces', '4. Work and energy', '5. Waves and sound'],
  CHE: ['Atoms and elements', 'The periodic table', 'Chemical bonds', 'Acids and bases'],
  BIO: ['The cell', 'Enzymes and food', 'The human body', 'Micro-organisms', 'Ecology'],
  GEO: ['Reading maps', 'Mountains and valleys', 'Climate', 'Population'],
  HIS: ['Early people', 'Aksum', 'The Zagwe and Solomonic kings', 'Adwa and after'],
  ECO: ['Wants and scarcity', 'Supply and demand', 'Money and banks', 'The economy of Ethiopia'],
};

/** What is set as homework up to a grade, with the school days that are left for it. */
export const HOMEWORK: readonly [
  toGrade: number,
  ...work: [subject: string, title: string, days: number][],
][] = [
  [2, ['AMH', 'Write the seven new letters five times', 1], ['MAT', 'Count the fruit on page 18', 2]],
  [
    8,
    ['MAT', 'Multiply by 6 and 7, page 31', 1],
    ['ENG', 'Read “The clever hare” aloud', 2],
    ['AMH', 'Write about your best friend', 4],
  ],
  [
    12,
    ['PHY', 'Answer the questions on friction', 1],
    ['ENG', 'Write a letter to the editor', 2],
    ['MAT', 'Exercises 1 to 6 on page 52', 3],
    ['HIS', 'Read about the battle of Adwa', 5],
    ['GEO', 'Draw a map of the Rift Valley', 6],
  ],
];
