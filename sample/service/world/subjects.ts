/** What is taught: subject, its topics, and the concepts of each. */
export const SUBJECTS: Readonly<Record<string, Readonly<Record<string, string>>>> = {
  Physics: {
    Mechanics: 'Kinematics, Laws of Motion, Work and Energy, Rotational Motion, Gravitation',
    Waves: 'Simple Harmonic Motion, Sound, Standing Waves, Doppler Effect',
    Electricity: 'Electrostatics, Capacitors, Current Electricity, Alternating Current',
    Optics: 'Reflection, Refraction, Lenses and Mirrors, Interference and Diffraction',
    'Modern Physics': 'Photoelectric Effect, Atomic Models, Nuclear Physics, Semiconductors',
  },
  Chemistry: {
    'Physical Chemistry': 'Mole Concept, Thermodynamics, Equilibrium, Electrochemistry, Chemical Kinetics',
    'Organic Chemistry':
      'Nomenclature and Isomerism, Hydrocarbons, Alcohols and Ethers, Amines, Biomolecules',
    'Inorganic Chemistry': 'Periodic Table, Chemical Bonding, Coordination Compounds, p-Block Elements',
  },
  Biology: {
    'Cell Biology': 'Cell Cycle, Cell Division, Enzymes',
    'Human Physiology': 'Digestion, Breathing, Circulation, Nervous System, Hormones',
    Genetics: 'Inheritance, Molecular Basis of Inheritance, Evolution',
    'Plant Life': 'Photosynthesis, Plant Growth, Mineral Nutrition, Reproduction in Flowering Plants',
    Ecology: 'Ecosystems, Biodiversity, Populations',
  },
  Mathematics: {
    Algebra: 'Quadratic Equations, Sequences and Series, Complex Numbers, Matrices and Determinants',
    Calculus: 'Limits, Differentiation, Applications of Derivatives, Integration, Differential Equations',
    'Coordinate Geometry': 'Straight Lines, Circles, Parabola, Ellipse and Hyperbola',
    Trigonometry: 'Identities, Heights and Distances, Inverse Functions',
    'Probability and Statistics': 'Permutations, Probability, Distributions',
  },
  History: {
    'Ancient India': 'Indus Valley, Vedic Age, Mauryan Empire, Gupta Period',
    'Medieval India': 'Delhi Sultanate, Mughal Empire, Vijayanagara',
    'Modern India': 'Revolt of 1857, National Movement, Reform Movements, Partition',
  },
  Polity: {
    Constitution: 'Preamble, Fundamental Rights, Directive Principles, Amendments',
    Institutions: 'Parliament, President, Supreme Court, Election Commission',
    Governance: 'Panchayati Raj, Centre and States, Welfare Schemes',
  },
  Geography: {
    'Physical Geography': 'Landforms, Climate, Oceans, Earthquakes and Volcanoes',
    'Indian Geography': 'Monsoon, Rivers, Soils, Agriculture',
  },
  Economy: {
    Macroeconomics: 'National Income, Inflation, Fiscal Policy, Monetary Policy',
    'Indian Economy': 'Budget, Banking, Foreign Trade, Poverty and Employment',
  },
  'Current Affairs': {
    'Monthly Review': 'National Affairs, World Affairs, Science and Awards',
  },
  Reasoning: {
    'Logical Reasoning': 'Syllogism, Blood Relations, Seating Arrangement, Coding and Decoding',
    'Data Interpretation': 'Tables, Bar Charts, Caselets',
  },
  'Quantitative Aptitude': {
    Arithmetic:
      'Percentages, Profit and Loss, Time and Work, Speed and Distance, Simple and Compound Interest',
    'Number System': 'Divisibility, Remainders, HCF and LCM',
  },
  English: {
    Grammar: 'Tenses, Articles, Prepositions, Error Spotting',
    Vocabulary: 'Synonyms and Antonyms, Idioms, One-word Substitution',
    Speaking: 'Introducing Yourself, Telephone Talk, Interviews',
  },
  Medicine: {
    Cardiology: 'Heart Failure, Arrhythmias, Valve Diseases',
    Nephrology: 'Acute Kidney Injury, Electrolytes, Glomerular Diseases',
    Neurology: 'Stroke, Epilepsy, Movement Disorders',
  },
  Surgery: {
    'General Surgery': 'Wound Healing, Hernia, Appendicitis',
    Orthopaedics: 'Fractures, Joint Disorders, Spine',
  },
  Programming: {
    'Programming Basics': 'Variables, Loops, Functions, Recursion',
    'Data Structures': 'Arrays, Linked Lists, Trees, Graphs',
    'Web Development': 'Pages and Styles, Events, Servers',
  },
};

/** One colour for each subject, on its pictures and in the syllabus. */
export const SUBJECT_COLORS: Readonly<Record<string, string>> = {
  Physics: '#3f6fd8',
  Chemistry: '#d8703f',
  Biology: '#2f9e6b',
  Mathematics: '#7a55c7',
  History: '#b5793a',
  Polity: '#c2485b',
  Geography: '#2b93a8',
  Economy: '#5b8c2a',
  'Current Affairs': '#b0532f',
  Reasoning: '#8d4fa8',
  'Quantitative Aptitude': '#4b64a8',
  English: '#d14f86',
  Medicine: '#20808d',
  Surgery: '#a8465f',
  Programming: '#3c7d5a',
};
