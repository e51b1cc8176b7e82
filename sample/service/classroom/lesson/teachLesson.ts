/*
 * Produces the script of the whole lesson by running one function per slide on a single educator,
 * whose collected entries are the result. Before each function the clock is set to the slide's
 * start and the slide is shown. Clock and pen carry over between calls, so the order of calls is
 * the order of the lesson. Times count from the start of the lesson, not of the slide, and
 * positions have to fit the slide images.
 */
import { DRAWING_MODE } from '@kovani/class-player/constants/wire';
import { Educator, INK, type ScriptEntry } from './Educator';
import { arrow, line, ring, tick } from './handwriting';
import { SLIDES, type SlideName } from './outline';

/** What the educator writes and draws on each slide. */
const TEACHING: Readonly<Record<SlideName, (educator: Educator) => void>> = {
  title(she) {
    she
      .at(2)
      .pen(INK.yellow)
      .draw(line([110, 478], [560, 472]));
    she.at(5).write('3 Qs every year!', [120, 700], 48);
  },
  cycle(she) {
    // Centred on [420, 510], where the slide puts its diagram.
    she.at(18).point(ring([420, 510], 215, 215));
    she.at(23).highlight([850, 262], 400);
    she
      .at(30)
      .pen(INK.red)
      .draw(ring([478, 716], 62, 56));
    // The negative bow bends this arrow to the opposite side from the default.
    she.draw(...arrow([560, 750], [830, 700], -0.14)).write('DNA: 2C → 4C', [860, 700]);
    she.at(45).pen(INK.blue).write('but 2n stays 2n !', [860, 775]);
    she
      .at(62)
      .pen(INK.green)
      .write('only 1 h', [60, 235], 38)
      .draw(...arrow([250, 215], [335, 252]));
  },
  chromosome(she) {
    she
      .at(84)
      .pen(INK.red)
      .draw(ring([420, 470], 62, 50));
    // Height 352 belongs to the second point, whose baseline is 365; the first is reached at 262
    // and the fourth at 532.
    she.at(92).highlight([850, 352], 600);
    she.at(100).pen(INK.blue).write('1 centromere', [860, 690]).write('= 1 chromosome', [940, 765]);
    she
      .at(116)
      .pen(INK.red)
      .draw(line([935, 790], [1400, 780]));
  },
  prophase(she) {
    she.at(133).highlight([850, 262], 590);
    she.at(140).point(ring([420, 510], 160, 150));
    she
      .at(146)
      .pen(INK.red)
      .draw(...arrow([150, 215], [205, 372], -0.2))
      .write('aster', [90, 200], 38);
    she.at(156).pen(INK.green).write('longest phase', [860, 690]).write('plants: no asters', [860, 770]);
  },
  metaphase(she) {
    she
      .at(178)
      .pen(INK.red, DRAWING_MODE.DASHED_LINE)
      .draw(line([420, 220], [420, 810], 0));
    // Sets the pen again without the dashed mode that the equator line used.
    she.pen(INK.red).write('equator', [450, 835], 38);
    she.at(188).pen(INK.blue).write('M = middle', [860, 690]);
    she.at(197).highlight([850, 532], 560).pen(INK.green).write('count them here', [860, 770]);
  },
  anaphase(she) {
    she
      .at(218)
      .pen(INK.red)
      .draw(...arrow([390, 790], [190, 790], 0.03), ...arrow([450, 790], [650, 790], 0.03));
    she.at(224).highlight([850, 262], 330).pen(INK.blue).write('A = apart', [860, 690]);
    she
      .at(234)
      .pen(INK.red)
      .write('2n → 4n', [860, 770])
      .draw(ring([700, 300], 40, 40));
    // The ring at [700, 300] is the last thing drawn before the undo, and a ring around the "4n"
    // follows it. A stroke added between the two would come between the undo and the ring it is
    // meant for.
    she
      .at(240)
      .undo()
      .draw(ring([1030, 752], 52, 42));
  },
  telophase(she) {
    she.at(258).highlight([850, 262], 600);
    she
      .at(264)
      .pen(INK.red)
      .draw(...arrow([420, 220], [420, 350], 0.04))
      .write('furrow', [445, 250], 38);
    she.at(274).pen(INK.blue).write('animal: outside → in', [860, 690]);
    she.pen(INK.green).write('plant: centre → out', [860, 770]);
  },
  // Nothing is written here, but the type asks for an entry for each slide, and `teachLesson`
  // still shows this one.
  handout() {},
  // This slide has no printed image, so the table is written entirely by hand: headings, ruled
  // lines, then a row at a time on baselines 400, 515, 630 and 745.
  board(she) {
    she
      .at(337)
      .pen(INK.yellow)
      .write('Human cell, 2n = 46', [110, 130], 56)
      .draw(line([105, 160], [790, 148]));
    she.at(346).pen(INK.sky).write('chromosomes', [560, 270]).write('DNA', [1130, 270]);
    she.pen(INK.chalk).draw(line([110, 305], [1400, 298], 0.006), line([490, 220], [496, 800], 0.006));
    she.at(355).write('G1', [130, 400], 48).write('46', [700, 400], 48).write('2C', [1140, 400], 48);
    she.at(362).write('after S', [130, 515], 48).write('92', [700, 515], 48);
    // Two passes at 475 and 510 go over the "92", whose letters reach from about 467 to 515.
    // Replication doubles the DNA to 4C but not the chromosomes, so "46" then takes its place.
    she
      .at(368)
      .pen(INK.chalk, DRAWING_MODE.ERASER, 44)
      .draw(line([690, 475], [790, 475]), line([790, 510], [690, 510]));
    // The pen has to go back to chalk first, or the correction would be made with the eraser.
    she.at(371).pen(INK.chalk).write('46', [700, 515], 48).write('4C', [1140, 515], 48);
    // Here 92 is right: the separated chromatids count as chromosomes, while the DNA in the cell
    // is still 4C.
    she.at(380).write('anaphase', [130, 630], 48).write('92', [700, 630], 48).write('4C', [1140, 630], 48);
    she.pen(INK.yellow).draw(ring([735, 606], 75, 52));
    she.at(393).pen(INK.chalk).write('daughter', [130, 745], 48).write('46', [700, 745], 48);
    she.write('2C', [1140, 745], 48);
  },
  question(she) {
    she.at(413).highlight([690, 240], 355).highlight([555, 310], 175);
    // The poll opens at 420 and runs for 30 seconds, so the working and the ringed answer wait
    // until it has closed at 450.
    she.at(456).pen(INK.blue).write('centromeres split', [860, 500]).write('16 x 2 = 32', [860, 600], 52);
    she
      .at(468)
      .pen(INK.green)
      .draw(ring([150, 650], 62, 52), tick([340, 650]));
  },
  comparison(she) {
    she
      .at(490)
      .pen(INK.red)
      .draw(ring([1200, 455], 150, 44));
    // Marks "In prophase I": row 4 of the table starts at 605, so its middle is 655.
    she.at(502).highlight([1080, 655], 290);
    she.at(514).pen(INK.blue).write('equational', [600, 810]);
    she.at(526).pen(INK.red).write('reductional', [1080, 810]);
  },
  summary(she) {
    she.at(553).pen(INK.green);
    // Ticks come at 553, 557, 561 and 565, one for each phase, and are done before the writing at
    // 570.
    for (const row of [0, 1, 2, 3]) she.at(553 + row * 4).draw(tick([1180, 262 + row * 100]));
    she
      .at(570)
      .pen(INK.red)
      .write('P M A T', [130, 770], 70)
      .draw(ring([300, 736], 235, 80));
    she.at(580).pen(INK.blue).write('HW: NCERT Q 1-8', [800, 760]);
  },
};

export function teachLesson(): readonly ScriptEntry[] {
  const educator = new Educator();
  // The argument is evaluated first, so the slide is shown before anything is drawn on it. A
  // slide's times have to lie between its own start and the next one's: the cycle starts at 15, is
  // last used at 62 and gives way at 80.
  for (const [index, { name, at }] of SLIDES.entries()) TEACHING[name](educator.at(at).show(index));
  return educator.entries;
}
