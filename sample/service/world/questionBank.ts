import type { Choices } from './random';

/** English and Hindi. A single text has no language, or exists in English only. */
export type Wording = readonly [english: string, hindi?: string];

export type Subject = 'Physics' | 'Chemistry' | 'Biology' | 'Aptitude' | 'Medicine';

export interface BankQuestion {
  readonly subject: string;
  readonly topic: string;
  readonly text: Wording;
  readonly passage?: Wording;
  /** None for a question that asks for a number. */
  readonly options: readonly Wording[];
  /** The ranks of the right options, or the number itself. */
  readonly correct: readonly number[];
  readonly solution: Wording;
}

const picture = (width: number, height: number, drawing: string, attributes: string) => {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width * 2}" height="${height * 2}" viewBox="0 0 ${width} ${height}" font-family="serif">${drawing}</svg>`;
  return `<img src="data:image/svg+xml;base64,${btoa(svg)}" ${attributes}>`;
};

const velocityGraph = `<p>${picture(
  240,
  130,
  '<rect width="240" height="130" fill="#fff"/><path d="M34 10v96h196" fill="none" stroke="#000"/>' +
    '<path d="M34 106l44-70h88l44 70" fill="#dbeafe" stroke="#1d4ed8" stroke-width="2"/>' +
    '<path d="M34 36h44v70M166 36v70" fill="none" stroke="#777" stroke-dasharray="3"/>' +
    '<g font-size="11"><text x="18" y="40">10</text><text x="40" y="16">v (m/s)</text><text x="75" y="120">2</text>' +
    '<text x="163" y="120">6</text><text x="207" y="120">8</text><text x="214" y="100">t (s)</text></g>',
  'width="240" height="130" alt="Velocity rises to 10 m/s in 2 s, stays until 6 s and falls to zero at 8 s"',
)}</p>`;

/** A formula as the servers send it: a picture of twice the size. */
const fraction = (top: string, bottom: string) =>
  picture(
    20,
    28,
    `<g font-size="12" font-style="italic" text-anchor="middle"><text x="10" y="11">${top}</text><text x="10" y="25">${bottom}</text></g><path d="M2 14h16" stroke="#000"/>`,
    `data-latex="\\frac{${top}}{${bottom}}" width="40" height="56"`,
  );

const lensFormula = `${fraction('1', 'v')} − ${fraction('1', 'u')} = ${fraction('1', 'f')}`;

export const wordingWithFormula = (...wording: readonly ((formula: string) => string)[]): Wording => {
  const [english = '', hindi] = wording.map((write) => write(lensFormula));
  return [english, hindi];
};

const table = (head: string, ...rows: string[]) => {
  const cells = (row: string, tag: string) =>
    `<tr><${tag}>${row.replaceAll('|', `</${tag}><${tag}>`)}</${tag}></tr>`;
  return `<table border="1">${cells(head, 'th')}${rows.map((row) => cells(row, 'td')).join('')}</table>`;
};

const MENDEL: Wording = [
  'Mendel crossed true-breeding tall pea plants with true-breeding dwarf ones. Every plant of the first generation was tall. When he let these plants pollinate themselves, the dwarf form came back: of 1,064 plants, 787 were tall and 277 were dwarf. None was of middle height. He concluded that each plant carries two factors for a trait, that the factors do not blend, and that they separate when gametes form, so that each gamete receives only one of them.',
  'मेंडल ने शुद्ध लंबे मटर के पौधों का शुद्ध बौने पौधों से संकरण कराया। पहली पीढ़ी के सभी पौधे लंबे थे। इनके स्वपरागण पर बौना रूप लौट आया: 1,064 पौधों में से 787 लंबे और 277 बौने थे। कोई भी पौधा मध्यम ऊँचाई का नहीं था। उन्होंने निष्कर्ष निकाला कि हर पौधे में किसी लक्षण के दो कारक होते हैं, जो आपस में मिश्रित नहीं होते और युग्मक बनते समय अलग हो जाते हैं।',
];

/** Options are separated by "|", and an option's Hindi follows a "~". */
function request(
  subject: Subject,
  topic: string,
  text: Wording,
  options: string,
  correct: readonly number[],
  solution: Wording,
  passage?: Wording,
): BankQuestion {
  const wordings = options
    .split('|')
    .filter(Boolean)
    .map((option): Wording => {
      const [english = '', hindi] = option.split('~');
      return [english, hindi];
    });
  return { subject, topic, text, options: wordings, correct, solution, passage };
}

export const questionBank: readonly BankQuestion[] = [
  request(
    'Physics',
    'Kinematics',
    [
      `The graph shows the velocity of a lift. How far does it travel in 8 s?${velocityGraph}`,
      `ग्राफ़ एक लिफ़्ट का वेग दर्शाता है। यह 8 s में कितनी दूरी तय करती है?${velocityGraph}`,
    ],
    '40 m|60 m|70 m|80 m',
    [2],
    [
      'The distance is the area under the graph: ½ × (8 + 4) × 10 = 60 m.',
      'दूरी ग्राफ़ के नीचे का क्षेत्रफल है: ½ × (8 + 4) × 10 = 60 m।',
    ],
  ),
  request(
    'Physics',
    'Units and Vectors',
    [
      'Which of these quantities are vectors? Choose <b>all</b> that apply.',
      'इनमें से कौन-सी राशियाँ सदिश हैं? <b>सभी</b> सही विकल्प चुनिए।',
    ],
    'Momentum~संवेग|Work~कार्य|Torque~बल-आघूर्ण|Electric current~विद्युत धारा',
    [1, 3],
    [
      'Momentum and torque add like vectors. Current has a direction but adds like a number.',
      'संवेग और बल-आघूर्ण सदिश नियम से जुड़ते हैं। धारा की दिशा होती है, पर वह अदिश की तरह जुड़ती है।',
    ],
  ),
  request(
    'Physics',
    'Ray Optics',
    [
      `An object stands 30 cm in front of a convex lens of focal length 20 cm. Using ${lensFormula}, where is its image?`,
      `एक वस्तु 20 cm फोकस दूरी के उत्तल लेंस से 30 cm दूर है। ${lensFormula} से प्रतिबिंब की स्थिति ज्ञात कीजिए।`,
    ],
    '+12 cm|−12 cm|+60 cm|−60 cm',
    [3],
    [
      '1/v = 1/20 − 1/30 = 1/60, so the image is real and 60 cm behind the lens.',
      '1/v = 1/20 − 1/30 = 1/60, अतः प्रतिबिंब वास्तविक है और लेंस से 60 cm पीछे बनता है।',
    ],
  ),
  request(
    'Physics',
    'Current Electricity',
    [
      'Resistors of 6 Ω and 3 Ω are joined in parallel across a 12 V battery. How many amperes does the battery supply?',
      '6 Ω और 3 Ω के प्रतिरोध 12 V की बैटरी से समांतर क्रम में जुड़े हैं। बैटरी कितने ऐम्पियर धारा देती है?',
    ],
    '',
    [6],
    ['R = 6 × 3 ÷ 9 = 2 Ω, so I = 12 ÷ 2 = 6 A.', 'R = 6 × 3 ÷ 9 = 2 Ω, अतः I = 12 ÷ 2 = 6 A।'],
  ),
  request(
    'Physics',
    'Gravitation',
    [
      'At a height equal to the radius of the Earth, the acceleration due to gravity is:',
      'पृथ्वी की त्रिज्या के बराबर ऊँचाई पर गुरुत्वीय त्वरण होता है:',
    ],
    `${fraction('g', '2')}|${fraction('g', '4')}|${fraction('g', '8')}|Zero~शून्य`,
    [2],
    [
      'g falls with the square of the distance from the centre, and that distance has doubled.',
      'g केंद्र से दूरी के वर्ग के व्युत्क्रमानुपाती है, और दूरी दोगुनी हो गई है।',
    ],
  ),
  request(
    'Physics',
    'Units and Vectors',
    [
      `Match <b>List I</b> with <b>List II</b>.${table('List I|List II', `A. Density|1. ${fraction('m', 'V')}`, 'B. Kinetic energy|2. ½ mv<sup>2</sup>', 'C. Momentum|3. mv', '|4. mv<sup>−1</sup>')}`,
    ],
    'A–1, B–2, C–3|A–1, B–2, C–4|A–3, B–1, C–2|A–2, B–4, C–3',
    [1],
    ['Their dimensions are ML<sup>−3</sup>, ML<sup>2</sup>T<sup>−2</sup> and MLT<sup>−1</sup>.'],
  ),

  request(
    'Chemistry',
    'Redox Reactions',
    [
      'In which species does sulphur have the <b>highest</b> oxidation number?',
      'किस स्पीशीज़ में सल्फ़र की ऑक्सीकरण संख्या <b>सबसे अधिक</b> है?',
    ],
    'H<sub>2</sub>S|SO<sub>3</sub><sup>2−</sup>|S<sub>2</sub>O<sub>3</sub><sup>2−</sup>|H<sub>2</sub>SO<sub>4</sub>',
    [4],
    ['The numbers are −2, +4, +2 and +6.', 'ऑक्सीकरण संख्याएँ क्रमशः −2, +4, +2 और +6 हैं।'],
  ),
  request(
    'Chemistry',
    'Ionic Equilibrium',
    [
      'What is the pH of a 10<sup>−3</sup> M solution of NaOH at 298 K?',
      '298 K पर NaOH के 10<sup>−3</sup> M विलयन का pH कितना है?',
    ],
    '',
    [11],
    ['pOH = 3, so pH = 14 − 3 = 11.', 'pOH = 3, अतः pH = 14 − 3 = 11।'],
  ),
  request(
    'Chemistry',
    'Chemical Bonding',
    [
      `Match each molecule with its shape.${table('Molecule|Shape', 'A. CH<sub>4</sub>|1. Linear', 'B. CO<sub>2</sub>|2. Pyramidal', 'C. NH<sub>3</sub>|3. Tetrahedral')}`,
      `अणुओं को उनकी आकृति से सुमेलित कीजिए।${table('अणु|आकृति', 'A. CH<sub>4</sub>|1. रैखिक', 'B. CO<sub>2</sub>|2. पिरामिडी', 'C. NH<sub>3</sub>|3. चतुष्फलकीय')}`,
    ],
    'A–3, B–1, C–2|A–2, B–1, C–3|A–3, B–2, C–1|A–1, B–3, C–2',
    [1],
    [
      'Carbon has four bond pairs in CH<sub>4</sub> and two double bonds in CO<sub>2</sub>; nitrogen keeps a lone pair.',
      'CH<sub>4</sub> में चार आबंध युग्म, CO<sub>2</sub> में दो द्विआबंध और NH<sub>3</sub> में एक एकाकी युग्म है।',
    ],
  ),
  request(
    'Chemistry',
    'Chemical Bonding',
    [
      'Which of these molecules have no dipole moment? Choose <b>all</b> that apply.',
      'इनमें से किन अणुओं का द्विध्रुव आघूर्ण शून्य है? <b>सभी</b> सही विकल्प चुनिए।',
    ],
    'BF<sub>3</sub>|H<sub>2</sub>O|CCl<sub>4</sub>|CO<sub>2</sub>',
    [1, 3, 4],
    [
      'Their bond dipoles cancel by symmetry. Water is bent.',
      'सममिति के कारण इनके आबंध द्विध्रुव निरस्त हो जाते हैं। जल का अणु कोणीय है।',
    ],
  ),
  request(
    'Chemistry',
    'Periodic Table',
    ['Which element has the highest first ionisation enthalpy?', 'किस तत्व की प्रथम आयनन एन्थैल्पी सबसे अधिक है?'],
    'Boron~बोरॉन|Carbon~कार्बन|Nitrogen~नाइट्रोजन|Oxygen~ऑक्सीजन',
    [3],
    [
      'The half-filled 2p subshell of nitrogen is especially stable.',
      'नाइट्रोजन का अर्धपूरित 2p उपकोश विशेष रूप से स्थायी है।',
    ],
  ),
  request(
    'Chemistry',
    'Chemical Kinetics',
    [
      'A first-order reaction has a half-life of 20 minutes. After how many minutes is it 87.5% complete?',
      'प्रथम कोटि की एक अभिक्रिया की अर्धायु 20 मिनट है। यह कितने मिनट में 87.5% पूरी होगी?',
    ],
    '',
    [60],
    ['One eighth is left after three half-lives.', 'तीन अर्धायु के बाद आठवाँ भाग शेष रहता है।'],
  ),

  request(
    'Biology',
    'Genetics',
    ['Which law does the return of the dwarf plants show?', 'बौने पौधों का लौटना किस नियम को दर्शाता है?'],
    'Segregation~पृथक्करण|Independent assortment~स्वतंत्र अपव्यूहन|Linkage~सहलग्नता|Incomplete dominance~अपूर्ण प्रभाविता',
    [1],
    [
      'The two factors stayed distinct in the hybrid and separated in its gametes.',
      'दोनों कारक संकर में अलग बने रहे और युग्मकों में पृथक हो गए।',
    ],
    MENDEL,
  ),
  request(
    'Biology',
    'Genetics',
    [
      'What share of the <i>tall</i> plants of the second generation would breed true?',
      'दूसरी पीढ़ी के <i>लंबे</i> पौधों का कितना भाग शुद्ध होगा?',
    ],
    'One quarter~एक-चौथाई|One third~एक-तिहाई|One half~आधा|Two thirds~दो-तिहाई',
    [2],
    ['The tall plants are TT and Tt in the ratio 1 : 2.', 'लंबे पौधों में TT और Tt का अनुपात 1 : 2 है।'],
    MENDEL,
  ),
  request(
    'Biology',
    'Cell Biology',
    [
      'Which organelles have DNA of their own? Choose <b>all</b> that apply.',
      'किन कोशिकांगों का अपना DNA होता है? <b>सभी</b> सही विकल्प चुनिए।',
    ],
    'Lysosome~लयनकाय|Mitochondrion~सूत्रकणिका|Golgi body~गॉल्जीकाय|Chloroplast~हरितलवक',
    [2, 4],
    ['Both have circular DNA and 70S ribosomes.', 'दोनों में वृत्ताकार DNA और 70S राइबोसोम होते हैं।'],
  ),
  request(
    'Biology',
    'Human Physiology',
    [
      'Consider these statements about the human heart:<ol><li>The sino-atrial node lies in the right atrium.</li><li>The pulmonary veins carry deoxygenated blood.</li></ol>Which of them is correct?',
      'मानव हृदय के बारे में इन कथनों पर विचार कीजिए:<ol><li>शिरा-अलिंद पर्व दाएँ अलिंद में होता है।</li><li>फुप्फुस शिराएँ ऑक्सीजन-रहित रक्त ले जाती हैं।</li></ol>इनमें से कौन-सा सही है?',
    ],
    'Only 1~केवल 1|Only 2~केवल 2|Both 1 and 2~1 और 2 दोनों|Neither 1 nor 2~न तो 1, न ही 2',
    [1],
    [
      'The pulmonary veins bring oxygenated blood from the lungs.',
      'फुप्फुस शिराएँ फेफड़ों से ऑक्सीजन-युक्त रक्त लाती हैं।',
    ],
  ),
  request(
    'Biology',
    'Plant Physiology',
    [
      'How many molecules of ATP does the Calvin cycle use to make one molecule of glucose?',
      'केल्विन चक्र में ग्लूकोज़ का एक अणु बनाने में ATP के कितने अणु लगते हैं?',
    ],
    '',
    [18],
    ['Each of the six turns uses three.', 'छह चक्रों में से प्रत्येक में तीन ATP लगते हैं।'],
  ),
  request(
    'Biology',
    'Human Physiology',
    [
      'Most of the glucose in the filtrate is reabsorbed in the:',
      'निस्यंद के अधिकांश ग्लूकोज़ का पुनरावशोषण कहाँ होता है?',
    ],
    'Loop of Henle~हेनले लूप|Collecting duct~संग्रह नलिका|Distal convoluted tubule~दूरस्थ संवलित नलिका|Proximal convoluted tubule~समीपस्थ संवलित नलिका',
    [4],
    [
      'Its brush border takes glucose back by active transport.',
      'इसकी ब्रश-बॉर्डर उपकला सक्रिय परिवहन से ग्लूकोज़ वापस लेती है।',
    ],
  ),

  request(
    'Aptitude',
    'Data Interpretation',
    [
      `In which year did the branch’s loans grow by the largest percentage?${table('Year|Loans (₹ crore)', '2019|40', '2020|50', '2021|60', '2022|72', '2023|81')}`,
      `किस वर्ष शाखा के ऋणों में सबसे अधिक प्रतिशत वृद्धि हुई?${table('वर्ष|ऋण (₹ करोड़)', '2019|40', '2020|50', '2021|60', '2022|72', '2023|81')}`,
    ],
    '2020|2021|2022|2023',
    [1],
    ['The growth was 25%, 20%, 20% and 12.5%.', 'वृद्धि क्रमशः 25%, 20%, 20% और 12.5% रही।'],
  ),
  request(
    'Aptitude',
    'Time and Work',
    [
      'Asha finishes a job in 12 days and Bilal in 24. How many days do they need together?',
      'आशा एक काम 12 दिन में और बिलाल 24 दिन में करता है। दोनों मिलकर कितने दिन लेंगे?',
    ],
    '',
    [8],
    ['1/12 + 1/24 = 1/8 of the job a day.', 'एक दिन में 1/12 + 1/24 = 1/8 काम होता है।'],
  ),
  request(
    'Aptitude',
    'Number System',
    [
      'Which of these numbers are prime? Choose <b>all</b> that apply.',
      'इनमें से कौन-सी संख्याएँ अभाज्य हैं? <b>सभी</b> सही विकल्प चुनिए।',
    ],
    '91|97|101|111',
    [2, 3],
    ['91 = 7 × 13 and 111 = 3 × 37.', '91 = 7 × 13 और 111 = 3 × 37।'],
  ),
];

/** The right value among three near misses. */
function calculation(
  chosen: Choices,
  subject: Subject,
  topic: string,
  text: Wording,
  working: string,
  value: number,
  unit: string,
) {
  const values = chosen.some([value, value * 2, value / 2, value * 3], 4);
  const options = values.map((each) => `${each} ${unit}`).join('|');
  const solution = `${working} = ${value} ${unit}`;
  return request(subject, topic, text, options, [values.indexOf(value) + 1], [solution, solution]);
}

/** Questions with numbers of their own, for tests that are longer than the bank. */
export const calculations: Readonly<Record<Subject, (chosen: Choices) => BankQuestion>> = {
  Physics(chosen) {
    const [mass, speed] = [2 * chosen.integer(1, 12), chosen.integer(3, 20)];
    return calculation(
      chosen,
      'Physics',
      'Work and Energy',
      [
        `A body of mass ${mass} kg moves at ${speed} m s<sup>−1</sup>. Its kinetic energy is:`,
        `${mass} kg द्रव्यमान का पिंड ${speed} m s<sup>−1</sup> से चल रहा है। इसकी गतिज ऊर्जा है:`,
      ],
      `½ × ${mass} × ${speed}<sup>2</sup>`,
      (mass * speed * speed) / 2,
      'J',
    );
  },
  Chemistry(chosen) {
    const [formula, molarMass] = chosen.one([
      ['CO<sub>2</sub>', 44],
      ['H<sub>2</sub>O', 18],
      ['NaOH', 40],
      ['CaCO<sub>3</sub>', 100],
      ['H<sub>2</sub>SO<sub>4</sub>', 98],
    ] as const);
    const moles = chosen.integer(2, 24) / 2;
    return calculation(
      chosen,
      'Chemistry',
      'Mole Concept',
      [`What is the mass of ${moles} mol of ${formula}?`, `${formula} के ${moles} मोल का द्रव्यमान कितना है?`],
      `${moles} × ${molarMass}`,
      moles * molarMass,
      'g',
    );
  },
  Biology(chosen) {
    const [beats, volume] = [chosen.integer(55, 110), 5 * chosen.integer(11, 18)];
    return calculation(
      chosen,
      'Biology',
      'Human Physiology',
      [
        `A heart beats ${beats} times a minute with a stroke volume of ${volume} mL. The cardiac output is:`,
        `एक हृदय प्रति मिनट ${beats} बार धड़कता है और प्रवाह आयतन ${volume} mL है। हृद निकास है:`,
      ],
      `${beats} × ${volume}`,
      beats * volume,
      'mL/min',
    );
  },
  Aptitude(chosen) {
    const [sum, rate, years] = [1000 * chosen.integer(2, 40), chosen.integer(4, 12), chosen.integer(2, 6)];
    return calculation(
      chosen,
      'Aptitude',
      'Interest',
      [
        `What is the simple interest on ₹${sum} at ${rate}% a year for ${years} years?`,
        `₹${sum} पर ${rate}% वार्षिक दर से ${years} वर्ष का साधारण ब्याज कितना है?`,
      ],
      `${sum} × ${rate} × ${years} ÷ 100`,
      (sum * rate * years) / 100,
      '₹',
    );
  },
  Medicine(chosen) {
    const [hours, drops] = [chosen.one([4, 5, 8, 10]), chosen.one([12, 15, 20, 60])];
    const volume = 60 * hours * chosen.integer(1, 4);
    return calculation(
      chosen,
      'Medicine',
      'Infusions',
      [
        `${volume} mL of saline are to run in within ${hours} hours. The set gives ${drops} drops a millilitre. How many drops a minute are needed?`,
        `${volume} mL सलाइन ${hours} घंटे में चढ़ाना है। सेट ${drops} बूँद प्रति mL देता है। प्रति मिनट कितनी बूँदें चाहिए?`,
      ],
      `${volume} × ${drops} ÷ ${60 * hours}`,
      (volume * drops) / (60 * hours),
      'drops',
    );
  },
};
