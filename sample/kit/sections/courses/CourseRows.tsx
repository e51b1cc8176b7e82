/*
 * Shows two compact course cards, the condensed one and the row card, over a range of sample
 * programmes. Replaced fields put a programme into the state an example needs, for instance not
 * enrolled, with an offer, or not yet open.
 */
import { ZelraCondensedCourseCard } from '@kovani/app/screens/Profile/ZelraCondensedCourseCard';
import { ZelraCourseRowCard } from '@kovani/app/ui-components/composite/cards/ZelraCourseRowCard';
import { Example } from '../../Example';
import { sample } from '../../sampleModels';
import { HINDI_NAME, LONG_NAME } from '../../sampleTexts';

/**
 * Builds the fields for a course with an offer. It also sets `is_enrolled` to false, so the caller
 * need not do so. Without a second argument the message is an empty string, but its object is
 * still present.
 */
const offer = (label: string, message = '') => ({
  is_enrolled: false,
  tag: { label: { text: label, color: '#B0452F' }, message: { text: message, color: '#B0452F' } },
});

/**
 * The course to come opens 1e9 milliseconds after the moment of rendering, about eleven and a half
 * days, so its date stays in the future whenever the page is viewed. The last condensed card is a
 * `dummy` and gets no course at all. The closed course needs both flags: not enrolled and not
 * open.
 */
export function Examples() {
  return (
    <>
      <Example wide title="ZelraCondensedCourseCard">
        <ZelraCondensedCourseCard renderBreadcrumbs course={sample.programme('CRS0000001')} />
        <ZelraCondensedCourseCard
          renderBreadcrumbs
          showMultipleEducators
          course={sample.programme('CRS0000008')}
        />
        <ZelraCondensedCourseCard renderBreadcrumbs showMultipleEducators course={sample.batch(1)} />
        <ZelraCondensedCourseCard
          exp
          isEducatorFreeClass
          liveLearner={1240}
          course={sample.programme('SPL0000001')}
        />
        <ZelraCondensedCourseCard
          hideEducator
          course={sample.programme('CRS0000004', { name: HINDI_NAME })}
        />
        <ZelraCondensedCourseCard dummy />
      </Example>
      <Example wide title="ZelraCourseRowCard: enrolled, open, with an offer, to come, closed">
        <ZelraCourseRowCard showZelraTag course={sample.programme('CRS0000001')} />
        <ZelraCourseRowCard
          showZelraTag
          course={sample.programme('CRS0000002', { is_enrolled: false, name: LONG_NAME })}
        />
        <ZelraCourseRowCard
          showZelraTag
          course={sample.programme('CRS0000003', offer('3 days left', 'Free until Sunday'))}
        />
        <ZelraCourseRowCard
          showNotifyMe
          notifyMeText="Notify me"
          course={sample.programme('CRS0000006', {
            is_enrolled: false,
            opens_at: new Date(Date.now() + 1e9).toISOString(),
          })}
        />
        <ZelraCourseRowCard
          showGist
          course={sample.programme('CRS0000004', { is_enrolled: false, is_open: false })}
        />
      </Example>
    </>
  );
}
