/*
 * Turns compact lines of text into the bank's question objects while the module loads. The
 * syllabus in SUBJECTS leads: its subjects and topics are walked in order, and each topic's name
 * looks up its lines in QUESTIONS. A line is cut into parts by toQuestion, each part into its
 * languages by wording, and the right answer, which is written first, is moved to a drawn place
 * among the wrong ones. A line with too few parts throws, and because this happens during loading,
 * whatever imports the module fails with it.
 */
import type { BankQuestion, Wording } from './questionBank';
import { choices } from './random';
import { SUBJECTS } from './subjects';

/**
 * By topic of the syllabus. Each question has its right answer, three wrong ones and the reason, separated by "|".
 * The Hindi of a text follows a "~".
 */
const QUESTIONS: Readonly<Record<string, readonly string[]>> = {
  Cardiology: [
    'Which valve lies between the left atrium and the left ventricle?~बाएँ अलिंद और बाएँ निलय के बीच कौन-सा कपाट होता है?|Mitral valve~द्विवलन (माइट्रल) कपाट|Tricuspid valve~त्रिवलन कपाट|Aortic valve~महाधमनी कपाट|Pulmonary valve~फुप्फुसीय कपाट|The mitral valve has two cusps and keeps blood from flowing back into the left atrium.~माइट्रल कपाट रक्त को बाएँ अलिंद में लौटने से रोकता है।',
    'Which blood test is the most specific for damage to the heart muscle?~हृदय की पेशी की क्षति के लिए सबसे विशिष्ट रक्त जाँच कौन-सी है?|Troponin I~ट्रोपोनिन I|Amylase~एमाइलेज़|Alkaline phosphatase~एल्कलाइन फ़ॉस्फ़ेटेज़|Creatinine~क्रिएटिनिन|Cardiac troponins rise within hours of an infarction and stay high for days.~हृदयाघात के कुछ घंटों में ट्रोपोनिन बढ़ जाता है और कई दिन ऊँचा रहता है।',
    'A patient takes digoxin. At which pulse rate is the next dose withheld and the physician informed?~रोगी डाइगॉक्सिन ले रहा है। किस नाड़ी दर पर अगली खुराक रोककर चिकित्सक को सूचित करते हैं?|52 beats a minute~52 प्रति मिनट|68 beats a minute~68 प्रति मिनट|76 beats a minute~76 प्रति मिनट|88 beats a minute~88 प्रति मिनट|Digoxin slows the heart, so it is withheld from adults whose pulse is below 60.~डाइगॉक्सिन हृदय की गति घटाता है, इसलिए 60 से कम नाड़ी पर इसे रोकते हैं।',
    'Which sign points to failure of the <b>right</b> side of the heart?~कौन-सा लक्षण हृदय के <b>दाएँ</b> भाग की विफलता दर्शाता है?|Swollen ankles~टखनों में सूजन|Crackles at both lung bases~फेफड़ों के आधार पर चटचटाहट|Pink, frothy sputum~गुलाबी, झागदार बलगम|Breathlessness when lying flat~सीधा लेटने पर साँस फूलना|Blood dams up in the body’s veins. The other three come from congested lungs.~रक्त शरीर की शिराओं में रुकता है। शेष तीन फेफड़ों के रक्तसंकुलन से होते हैं।',
    'What does the P wave of an ECG stand for?~ECG की P तरंग क्या दर्शाती है?|Depolarisation of the atria~अलिंदों का विध्रुवण|Depolarisation of the ventricles~निलयों का विध्रुवण|Repolarisation of the ventricles~निलयों का पुनर्ध्रुवण|Closure of the mitral valve~माइट्रल कपाट का बंद होना|The QRS complex shows the ventricles depolarising and the T wave shows them recovering.~QRS निलयों का विध्रुवण और T तरंग उनका पुनर्ध्रुवण दर्शाती है।',
    'Which rhythm is treated with an immediate, unsynchronised shock?|Ventricular fibrillation|Asystole|Sinus bradycardia|First-degree heart block|Fibrillating ventricles pump no blood. Asystole doesn’t respond to a shock.',
    'Nitroglycerin under the tongue relieves angina mainly because it:|Widens veins and so lowers the heart’s load|Raises the heart rate|Dissolves clots|Blocks calcium channels|Less blood returns to the heart, which then needs less oxygen.',
    'How deep are the chest compressions of an adult in cardiac arrest?|5 to 6 cm|2 to 3 cm|3 to 4 cm|8 to 9 cm|At 100 to 120 a minute, with full recoil after each.',
    'Which food does a patient on warfarin keep to a steady amount of?|Spinach|Rice|Bananas|Curd|Green leaves are rich in vitamin K, which works against warfarin.',
    'An irregularly irregular pulse without P waves on the ECG is typical of:|Atrial fibrillation|Sinus tachycardia|Complete heart block|Ventricular tachycardia|The atria quiver, and beats reach the ventricles at random.',
  ],
  Nephrology: [
    'Below which output of urine does an adult have oliguria?|400 mL a day|1500 mL a day|1000 mL a day|2500 mL a day|Less than 400 mL a day cannot carry off the body’s waste.',
    'Which change on the ECG is an early sign of a high potassium level?|Tall, peaked T waves|Prominent U waves|A short PR interval|Inverted P waves|U waves and flat T waves belong to a low potassium level.',
    'What protects the heart first when potassium is dangerously high?|Calcium gluconate into a vein|Oral iron|A litre of water|Potassium chloride|Calcium steadies the heart muscle at once. It doesn’t lower potassium.',
    'Heavy loss of protein in the urine, low albumin and swelling together are called:|Nephrotic syndrome|Nephritic syndrome|Renal colic|Cystitis|More than 3.5 g of protein is lost a day.',
    'Which arm is <b>not</b> used to measure the blood pressure of a patient on haemodialysis?|The one with the fistula|The dominant one|The right one|The one with the identity band|Pressure on the fistula can close it with a clot.',
    'Which hormone do failing kidneys make too little of, so that anaemia follows?|Erythropoietin|Aldosterone|Insulin|Thyroxine|It makes the bone marrow produce red blood cells.',
    'Which drug is a frequent cause of acute kidney injury?|Gentamicin|Paracetamol in usual doses|Folic acid|Cetirizine|Aminoglycosides damage the tubules, so their level is watched.',
    'Acute kidney injury after severe bleeding is first of all:|Prerenal|Postrenal|Congenital|Obstructive|Too little blood reaches kidneys that are still healthy.',
    'Cola-coloured urine two weeks after a sore throat suggests:|Post-streptococcal glomerulonephritis|Diabetes insipidus|A bladder stone|Nephrotic syndrome|Immune complexes settle in the glomeruli after the infection.',
    'Which is the normal range of sodium in the blood?|135 to 145 mEq/L|3.5 to 5 mEq/L|95 to 105 mEq/L|8.5 to 10.5 mEq/L|3.5 to 5 mEq/L is the range of potassium, 95 to 105 that of chloride.',
  ],
  Neurology: [
    'What is the lowest possible score on the Glasgow Coma Scale?|3|0|1|5|Eyes, speech and movement each score at least one point.',
    'What must be done before a patient with a stroke gets a clot-dissolving drug?|A CT scan of the head|A lumbar puncture|An EEG|A bone scan|Bleeding has to be ruled out first.',
    'Within how many hours of the first symptoms is alteplase given for an ischaemic stroke?|4.5|12|24|48|Later on, the risk of bleeding outweighs the benefit.',
    'What comes first when somebody has a tonic-clonic seizure?|Turning them on their side|Putting a spoon between the teeth|Holding arms and legs still|Giving water|It keeps the airway free. Nothing belongs in the mouth.',
    'Which chemical messenger is lacking in Parkinson’s disease?|Dopamine|Acetylcholine|Insulin|Histamine|Cells of the substantia nigra that make it are lost.',
    'Which drug is given first to end a seizure that has lasted for more than five minutes?|Lorazepam|Aspirin|Levodopa|Carbamazepine tablets|Benzodiazepines into a vein act within minutes.',
    'A stroke has impaired speech and the right arm. Which side of the brain is affected?|The left|The right|Both|Neither; it is the spinal cord|Pathways cross, and in most people speech lies on the left.',
    'Which side effect of phenytoin calls for careful care of the mouth?|Overgrowth of the gums|Black tongue|Loss of taste|Dry lips|Soft brushing and regular check-ups keep it in bounds.',
    'Which cranial nerve moves the muscles of the face?|The seventh|The fifth|The tenth|The twelfth|The facial nerve. Its palsy is named after Bell.',
    'Which early sign warns of rising pressure in the skull?|A change in alertness|Fixed, wide pupils|A slow pulse|Irregular breathing|The other three come late.',
  ],
  'General Surgery': [
    'Pain that moves from the navel to the lower right of the abdomen is typical of:|Appendicitis|Gallstones|A hiatus hernia|Pancreatitis|The pain settles where the appendix touches the peritoneum, at McBurney’s point.',
    'Which vitamin is essential for collagen, and so for the healing of wounds?|Vitamin C|Vitamin D|Vitamin K|Vitamin B₁|It is needed to hydroxylate proline and lysine.',
    'An inguinal hernia that cannot be pushed back and whose blood supply is cut off is called:|Strangulated|Reducible|Sliding|Incisional|It needs surgery at once.',
    'Which inguinal hernia passes through the deep ring?|The indirect one|The direct one|The femoral one|The umbilical one|It enters the canal lateral to the inferior epigastric vessels.',
    'A clean wound that is closed with stitches heals by:|First intention|Second intention|Third intention|Granulation alone|Its edges lie together, so little new tissue is needed.',
  ],
  Orthopaedics: [
    'Which nerve is at risk when the shaft of the humerus breaks?|The radial nerve|The ulnar nerve|The median nerve|The axillary nerve|It winds around the shaft. The sign is a dropped wrist.',
    'A fall on the outstretched hand with a “dinner fork” deformity is a:|Colles’ fracture|Smith’s fracture|Scaphoid fracture|Boxer’s fracture|The distal radius is displaced backwards.',
    'Which bone of the wrist often loses its blood supply after a fracture?|The scaphoid|The hamate|The pisiform|The capitate|Its blood enters from the far end.',
    'Severe pain when the toes are stretched, in a leg in plaster, first suggests:|Compartment syndrome|A loose cast|Gout|Fat embolism|Pressure in the muscle compartment must be relieved within hours.',
    'In which position is the leg after a fracture of the neck of the femur?|Shortened and rotated outwards|Lengthened and rotated inwards|Unchanged|Bent and rotated inwards|A backward dislocation of the hip rotates it inwards.',
  ],
  Algebra: [
    'For which k does x² − 6x + k = 0 have equal roots?|9|6|3|36|The discriminant 36 − 4k is zero.',
    'What is the sum of the first 20 natural numbers?|210|200|190|400|20 × 21 / 2.',
    'What is i⁴⁷?|−i|i|1|−1|47 leaves 3 when it is divided by 4.',
    'A is a 3 × 3 matrix with det A = 5. What is det 2A?|40|10|30|5|2³ × 5.',
    'The roots of x² − 7x + 12 = 0 are:|3 and 4|−3 and −4|2 and 6|1 and 12|Their sum is 7 and their product 12.',
  ],
  Calculus: [
    'What is the limit of (sin 3x)/x as x tends to 0?|3|1|0|1/3|(sin 3x)/(3x) tends to 1.',
    'The derivative of x ln x is:|1 + ln x|1/x|ln x|x + ln x|By the product rule.',
    'At which x is x³ − 3x smallest for x > 0?|1|0|√3|3|3x² − 3 = 0, and the second derivative is positive.',
    'The integral of 2x from 0 to 3 is:|9|6|3|18|x² at 3 less x² at 0.',
    'The order of the equation y″ + (y′)³ = 0 is:|2|3|1|6|The highest derivative is the second.',
  ],
  'Coordinate Geometry': [
    'The distance between (1, 2) and (4, 6) is:|5|7|25|√7|√(3² + 4²).',
    'A line at right angles to y = 2x + 1 has the slope:|−1/2|2|−2|1/2|The product of the slopes is −1.',
    'The radius of x² + y² − 4x − 5 = 0 is:|3|√5|9|2|(x − 2)² + y² = 9.',
    'The focus of y² = 12x is:|(3, 0)|(0, 3)|(12, 0)|(−3, 0)|4a = 12.',
    'The eccentricity of x²/25 + y²/9 = 1 is:|4/5|3/5|5/4|16/25|e² = 1 − 9/25.',
  ],
  Trigonometry: [
    'sin 75° cos 15° + cos 75° sin 15° equals:|1|0|1/2|√3/2|It is sin 90°.',
    'From 30 m away, the top of a tower appears at 60°. How high is it?|30√3 m|30 m|10√3 m|60 m|h = 30 tan 60°.',
    'The greatest value of 3 sin x + 4 cos x is:|5|7|4|1|√(3² + 4²).',
    'The principal value of sin⁻¹(−1/2) is:|−π/6|π/6|7π/6|−π/3|It lies between −π/2 and π/2.',
    'If tan θ = 3/4 and θ is acute, sin θ is:|3/5|4/5|3/4|5/3|The sides are 3, 4 and 5.',
  ],
  'Probability and Statistics': [
    'In how many ways can 5 people sit in a row?|120|25|60|24|5! = 120.',
    'Two dice are thrown. What is the chance of a sum of 7?|1/6|1/12|7/36|1/7|6 of the 36 outcomes.',
    'How many teams of 3 can be chosen from 8 players?|56|336|24|512|8 × 7 × 6 / 6.',
    'The mean of 4, 8, 6, 10 and 12 is:|8|7|9|40|Their sum is 40.',
    'A fair coin is tossed 10 times. The expected number of heads is:|5|10|1/2|2.5|np = 10 × ½.',
  ],
  'Ancient India': [
    'The Great Bath was found at:|Mohenjo-daro|Harappa|Lothal|Kalibangan|Lothal is known for its dockyard.',
    'Which Veda is the oldest?|Rigveda|Samaveda|Yajurveda|Atharvaveda|Its hymns are older than those of the other three.',
    'After which war did Ashoka turn to Buddhism?|The Kalinga war|The battle of Hydaspes|The war with Seleucus|The battle of Tarain|His thirteenth rock edict tells of his remorse.',
    'Who wrote the Arthashastra?|Kautilya|Megasthenes|Kalidasa|Banabhatta|Megasthenes wrote the Indica.',
    'Which ruler has his deeds recorded on the Allahabad pillar?|Samudragupta|Chandragupta Maurya|Harsha|Skandagupta|The praise was composed by Harishena.',
  ],
  'Medieval India': [
    'Who introduced market control in Delhi?|Alauddin Khalji|Iltutmish|Balban|Firuz Shah Tughlaq|He fixed prices so that he could afford a large army.',
    'Between whom was the first battle of Panipat fought?|Babur and Ibrahim Lodi|Akbar and Hemu|Ahmad Shah Abdali and the Marathas|Humayun and Sher Shah|In 1526. It began Mughal rule.',
    'Which system ranked Mughal officers?|Mansabdari|Ryotwari|Iqta|Zamindari|A mansab gave an officer’s rank, pay and number of horsemen.',
    'Krishnadevaraya belonged to the dynasty of the:|Tuluvas|Sangamas|Saluvas|Aravidus|He ruled Vijayanagara from 1509 to 1529.',
    'Who built the Qutub Minar’s first storey?|Qutb-ud-din Aibak|Razia|Muhammad bin Tughlaq|Sikandar Lodi|Iltutmish completed it.',
  ],
  'Modern India': [
    'Where did the revolt of 1857 begin?|Meerut|Kanpur|Jhansi|Lucknow|On 10 May 1857. The next day the soldiers reached Delhi.',
    'Who presided over the first session of the Indian National Congress?|W. C. Bonnerjee|Dadabhai Naoroji|A. O. Hume|Surendranath Banerjee|It met in Bombay in 1885.',
    'Who founded the Arya Samaj?|Dayananda Saraswati|Raja Rammohan Roy|Vivekananda|Keshab Chandra Sen|In 1875, in Bombay.',
    'The Salt March of 1930 ended at:|Dandi|Champaran|Bardoli|Sabarmati|It had set out from Sabarmati 24 days before.',
    'Which act divided British India into two dominions?|The Indian Independence Act, 1947|The Government of India Act, 1935|The Indian Councils Act, 1909|The Charter Act, 1833|It followed the Mountbatten Plan.',
  ],
  Constitution: [
    'Which words were added to the Preamble in 1976?|Socialist, secular and integrity|Sovereign and republic|Justice and liberty|Democratic and fraternity|By the 42nd Amendment.',
    'Which article abolishes untouchability?|Article 17|Article 14|Article 21|Article 32|Article 14 promises equality before the law.',
    'The Directive Principles were inspired by the constitution of:|Ireland|Canada|Japan|Australia|They can’t be enforced in court.',
    'Which amendment lowered the voting age to 18?|The 61st|The 42nd|The 44th|The 73rd|In 1989.',
    'Which article did B. R. Ambedkar call the heart and soul of the Constitution?|Article 32|Article 19|Article 368|Article 356|It gives the right to constitutional remedies.',
  ],
  Institutions: [
    'Who presides over a joint sitting of Parliament?|The Speaker of the Lok Sabha|The President|The Vice-President|The Prime Minister|The President only summons it.',
    'A money bill can be introduced only in:|The Lok Sabha|The Rajya Sabha|Either House|A joint sitting|With the President’s recommendation.',
    'Who elects the President of India?|Elected members of Parliament and of the State assemblies|All citizens|The Lok Sabha alone|All members of Parliament|Nominated members don’t vote.',
    'At what age do judges of the Supreme Court retire?|65|62|60|70|Judges of the High Courts retire at 62.',
    'Which article sets up the Election Commission?|Article 324|Article 280|Article 148|Article 315|Article 280 is about the Finance Commission.',
  ],
  Governance: [
    'Which amendment gave the panchayats their place in the Constitution?|The 73rd|The 74th|The 42nd|The 86th|The 74th did so for the towns.',
    'On which list are police and public order?|The State List|The Union List|The Concurrent List|On none|States can make laws on them.',
    'What does the Finance Commission recommend?|How taxes are shared between Centre and States|The budget|Interest rates|Salaries of officials|It is appointed every five years.',
    'How many days of work a year did the rural employment act of 2005 promise each household?|100|50|150|365|To adults who are willing to do unskilled work.',
    'What share of seats in panchayats does the Constitution reserve for women at least?|One third|One quarter|One half|One tenth|Many States have raised it to one half.',
  ],
  'Physical Geography': [
    'Which layer of the atmosphere holds most of the ozone?|The stratosphere|The troposphere|The mesosphere|The thermosphere|It lies at 15 to 35 km.',
    'An ox-bow lake is formed by:|A river|A glacier|The wind|The sea|A meander is cut off.',
    'Which current warms the coasts of north-west Europe?|The North Atlantic Drift|The Labrador Current|The Canary Current|The Benguela Current|It continues the Gulf Stream.',
    'Which waves of an earthquake don’t pass through the outer core?|S waves|P waves|Both|Neither|They can’t travel through a liquid.',
    'The rain-shadow side of a mountain range is:|The leeward side|The windward side|Its top|The northern side|Air sinks there and warms up.',
  ],
  'Indian Geography': [
    'Which coast gets its rain mainly from the north-east monsoon?|The Coromandel Coast|The Malabar Coast|The Konkan Coast|The Kathiawar Coast|From October to December.',
    'Which river flows through a rift valley to the Arabian Sea?|The Narmada|The Godavari|The Krishna|The Mahanadi|The Tapi does so, too.',
    'Which soil is best for cotton?|Black soil|Laterite|Alluvial soil|Desert soil|It keeps its moisture for long.',
    'Which of these is a rabi crop?|Wheat|Rice|Cotton|Jowar|It is sown in winter and harvested in spring.',
    'Which pass links Srinagar with Leh?|Zoji La|Nathu La|Shipki La|Rohtang|Nathu La is in Sikkim.',
  ],
  Macroeconomics: [
    'GDP less depreciation is:|NDP|GNP|NNP|Personal income|Depreciation is the wear of capital goods.',
    'Who gains from unexpected inflation?|Borrowers|Lenders|Savers|Pensioners|They pay back money that is worth less.',
    'The fiscal deficit is:|Total spending less receipts other than borrowing|Revenue spending less revenue receipts|Imports less exports|Interest payments|It shows how much the government must borrow.',
    'To fight inflation, a central bank:|Raises the repo rate|Lowers the cash reserve ratio|Buys government bonds|Lowers the repo rate|Credit becomes dearer and demand falls.',
    'A tax whose rate rises with income is:|Progressive|Regressive|Proportional|Indirect|Income tax is an example.',
  ],
  'Indian Economy': [
    'Which article of the Constitution speaks of the annual financial statement?|Article 112|Article 110|Article 265|Article 280|The Constitution doesn’t use the word “budget”.',
    'Which body regulates the stock market?|SEBI|The Reserve Bank|NABARD|IRDAI|It has had legal powers since 1992.',
    'Which bank supports farming and rural development?|NABARD|SIDBI|EXIM Bank|NHB|It was founded in 1982.',
    'Exports less imports of goods is the balance of:|Trade|Payments|Capital|Services|The balance of payments counts much more.',
    'People who work but add nothing to the output are in:|Disguised unemployment|Cyclical unemployment|Frictional unemployment|Full employment|It is common on small family farms.',
  ],
  'Monthly Review': [
    'Where is the headquarters of the International Court of Justice?|The Hague|Geneva|New York|Vienna|It sits in the Peace Palace.',
    'Which Indian mission landed near the Moon’s south pole in August 2023?|Chandrayaan-3|Chandrayaan-2|Mangalyaan|Aditya-L1|Aditya-L1 watches the Sun.',
    'In which field is the Dadasaheb Phalke Award given?|Cinema|Sport|Literature|Science|Phalke made the first full-length Indian film.',
    'Which country became the 32nd member of NATO in 2024?|Sweden|Finland|Ukraine|Austria|Finland had joined a year earlier.',
    'Which city hosted the G20 summit of 2023?|New Delhi|Bali|Rome|Rio de Janeiro|The African Union became a member there.',
  ],
  'Logical Reasoning': [
    'All roses are flowers. Some flowers fade quickly. What follows?|Nothing about roses fading|All roses fade quickly|Some roses fade quickly|No rose fades quickly|The flowers that fade need not be roses.',
    'Pointing to a man, Ravi says: “His mother is the only daughter of my mother.” The man is Ravi’s:|Nephew|Brother|Son|Uncle|The only daughter of his mother is his sister.',
    'If CAT is written as DBU, how is DOG written?|EPH|EPG|CNF|FQI|Each letter moves on by one.',
    'Five friends sit in a row. A is in the middle, B at the left end, C next to B. Who can sit at the right end?|D or E|A or C|Only B|Only C|C sits second, so D and E share the last two seats.',
    'Which number comes next: 3, 6, 11, 18, …?|27|25|26|29|The differences are 3, 5, 7 and 9.',
  ],
  Arithmetic: [
    'A price rises by 20% and then falls by 20%. Altogether it:|Falls by 4%|Stays the same|Rises by 4%|Falls by 2%|1.2 × 0.8 = 0.96.',
    'A shopkeeper buys at ₹80 and sells at ₹100. The profit is:|25%|20%|80%|15%|20 of 80.',
    'A train of 150 m passes a pole in 9 s. Its speed is:|60 km/h|54 km/h|50 km/h|90 km/h|150/9 × 18/5.',
    'What is the compound interest on ₹10,000 at 10% for 2 years?|₹2,100|₹2,000|₹2,200|₹1,100|10,000 × 1.21 less 10,000.',
    'A and B do a job in 10 and 15 days. Together they need:|6 days|5 days|12.5 days|25 days|1/10 + 1/15 = 1/6.',
  ],
  'Number System': [
    'Which number can be divided by 11?|2,794|2,749|2,974|2,479|(2 + 9) − (7 + 4) = 0.',
    'What remains when 2¹⁰ is divided by 7?|2|1|4|0|2³ leaves 1, so 2¹⁰ leaves 2.',
    'The HCF of two numbers is 6, their LCM 72. One is 18. The other is:|24|12|36|48|6 × 72 / 18.',
    'What is the last digit of 7¹⁰⁰?|1|7|9|3|The last digits repeat after four powers.',
  ],
  Grammar: [
    'She ___ here since 2019.|has been working|is working|works|was working|An action that began in the past and goes on.',
    'He is ___ honest man.|an|a|the|no article|The “h” is silent.',
    'She is good ___ mathematics.|at|in|on|with|“Good at” goes with skills.',
    'Find the part with the error: “Each of the boys / have done / his homework / on time.”|have done|Each of the boys|his homework|on time|“Each” takes “has”.',
    'Neither the teacher nor the students ___ late.|were|was|is|has been|The verb follows the nearer subject.',
  ],
  Vocabulary: [
    'Choose the synonym of “abundant”.|Plentiful|Scarce|Empty|Costly|“Scarce” is its opposite.',
    'Choose the antonym of “transparent”.|Opaque|Clear|Thin|Bright|No light passes through what is opaque.',
    '“To burn the midnight oil” means:|To work late into the night|To waste money|To cook at night|To cause trouble|It comes from the time of oil lamps.',
    'A person who speaks many languages is a:|Polyglot|Linguist|Bibliophile|Pedant|A bibliophile loves books.',
    'Which word is spelled correctly?|Accommodation|Accomodation|Acommodation|Accommadation|Two c, two m.',
  ],
  Speaking: [
    'How do you politely ask a caller to wait?|Could you hold on for a moment, please?|Wait!|Stay there.|Don’t go.|“Could you … please?” sounds friendly on the telephone.',
    'Someone says “How do you do?” at a first meeting. You answer:|How do you do?|I do well.|I am doing.|Nothing much.|It is a greeting rather than a question.',
    'Which sentence fits a job interview?|I enjoy solving problems with others.|I hate my old boss.|What does this firm do?|Give me the job.|It tells something good about you and is true to the work.',
  ],
};

/**
 * Makes the pair of languages for one part of a line, be it the question, an answer or the reason.
 * It is handed straight to map, which also passes an index and the whole array; both are ignored
 * because the function takes a single parameter. A second parameter added here, even an optional
 * one, would silently receive the index, so the call in toQuestion would then have to change as
 * well. Nothing is trimmed: a space beside a separator stays in the text that learners read, which
 * is why the lines are written without any.
 */
const wording = (text = ''): Wording => {
  // "Amylase~एमाइलेज़" gives "Amylase" and "एमाइलेज़", while "Asystole" gives one piece and leaves
  // hindi undefined. Pieces after a second "~" would be dropped without notice, so the sign can't
  // be used inside a text, for instance to mean "about". A text in Hindi alone has no form of its
  // own either, since whatever comes first is taken as the English. Splitting yields at least one
  // piece even for an empty text, so the default of english is there for the type rather than for
  // a case at run time.
  const [english = '', hindi] = text.split('~');
  // The pair has two places even when there is no translation; the second then holds undefined. To
  // find out whether Hindi exists, look at that second element, not at the length of the array.
  // Questions with and without Hindi stand side by side: under Cardiology the first five lines
  // have it and the sixth doesn't. Which language to show in its absence isn't settled here but
  // left to whoever reads the pair. The order matters too, because toQuestion takes element 0 as
  // the English text when it places the right answer.
  return [english, hindi];
};

/**
 * Builds one question from one line. The parts come in a fixed order: question, right answer,
 * wrong answers, reason. Nothing in the text marks which is which, so the position alone tells,
 * and two swapped parts make a question that loads well but teaches something false. The steps
 * depend on one another: the reason must leave the list before the length of that list is used,
 * and the place must be known before both the options and the number of the correct one are made.
 * Subject and topic are copied in as given, without a look at the line.
 */
function toQuestion(subject: string, topic: string, line: string): BankQuestion {
  // The cut at "|" has to come before the cut at "~", because a translation belongs to its own
  // part. The other way round, the Hindi question and the English right answer would end up in one
  // piece. Neither sign can be escaped, so a formula with bars for an absolute value would be cut
  // into extra parts. After this line a usual entry of six parts has its question in text, its
  // right answer in right and four pairs in others: the three wrong answers and, at the end, the
  // reason.
  const [text, right, ...others] = line.split('|').map(wording);
  // pop takes the reason off the end and shortens others at the same time, from four pairs to
  // three in a usual entry. The lines below rely on that: others must hold nothing but wrong
  // answers when its length bounds the draw and when its slices become options. If the reason were
  // merely read with an index, it would show up among the answers that a learner can pick. Since
  // it is found from the end, a line with two or four wrong answers is taken apart correctly as
  // well.
  const solution = others.pop();
  // Guards against a line with fewer than three parts. With one part right is undefined; with two,
  // others is empty and pop returns undefined; both cases throw. From three parts on a line
  // passes, and it gets two options fewer than it has parts, so six parts make four options. The
  // message names the topic, which narrows the search to a handful of lines in QUESTIONS. The
  // check also tells the compiler that the three values are defined, so the code below can use
  // them without further tests.
  if (!text || !right || !solution) throw new Error(`A question on ${topic} is incomplete`);
  // The place counts how many wrong answers stand before the right one. With three wrong answers
  // the bounds are 0, which puts the right one first, and 3, which puts it last. The key of the
  // draw is the English question alone. Adding a translation, correcting an answer or moving the
  // line within its topic leaves that key as it was, while rewording the English question changes
  // it. Two lines with the same English question would share a key. Without this step the right
  // answer would be the first option of every question.
  const place = choices(text[0]).integer(0, others.length);
  // Slides the right answer in between the wrong ones, which keep their written order. For the
  // lowest score on the Glasgow Coma Scale, right is 3 and the others are 0, 1 and 5: place 2
  // gives 0, 1, 3, 5, and place 0 gives 3, 0, 1, 5. At either end one of the slices is empty, so
  // no special case is needed. Because the position varies, a reason must not speak of "the first
  // answer"; a phrase such as "the other three", as some lines have it, holds wherever the right
  // one lands.
  const options = [...others.slice(0, place), right, ...others.slice(place)];
  // Options are numbered from 1 in correct, whereas place is an index from 0, hence the added one:
  // with place 2 the right answer is the third option and correct is [3]. Both values come from
  // the same place, so a change to how the options are arranged must change this number along with
  // it, or another answer would count as right. The list has a single entry for every question
  // made here. Text, options and solution are all pairs of languages, while subject and topic are
  // plain names from the syllabus.
  return { subject, topic, text, options, correct: [place + 1], solution };
}

/**
 * Runs at load, so it has to stay below QUESTIONS and wording, which are constants and can't be
 * used earlier. Topics are matched by their exact name. One without lines, such as Mechanics, adds
 * nothing, and lines under a name that SUBJECTS lacks are never read, without an error. A topic
 * listed under two subjects would yield its lines for both. The result is one flat list in the
 * order of the syllabus: Medicine adds 30 questions, 10 for each of its three topics, and Surgery
 * follows with 5 and 5.
 */
export const topicQuestions: readonly BankQuestion[] = Object.entries(SUBJECTS).flatMap(([subject, topics]) =>
  Object.keys(topics).flatMap((topic) =>
    (QUESTIONS[topic] ?? []).map((line) => toQuestion(subject, topic, line)),
  ),
);
