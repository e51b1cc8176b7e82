/*
 * Shows the banner in four session states, using programmes picked by uid; a uid absent from the
 * sample world throws while rendering.
 */
import { SterlasBanner } from '@kovani/app/screens/Profile/educator/SterlasBanner';
import { Example } from '../../Example';
import { sample } from '../../sampleModels';
import { LONG_NAME } from '../../sampleTexts';

/**
 * Clears both sessions and the live flag together, so the banner cannot fall back on one of them.
 * The second banner turns off the live flag alone and keeps its record's sessions.
 */
const WITHOUT_SESSIONS = { next_session: null, previous_session: null, is_live_now: false };

export function Examples() {
  return (
    <Example title="Live, with a last class, to join, to come">
      <SterlasBanner isSubscribed course={sample.programme('CRS0000001')} />
      <SterlasBanner isSubscribed course={sample.programme('CRS0000006', { is_live_now: false })} />
      <SterlasBanner
        isSubscribed
        course={sample.programme('CRS0000002', { ...WITHOUT_SESSIONS, is_enrolled: false, name: LONG_NAME })}
      />
      <SterlasBanner course={sample.programme('CRS0000003', WITHOUT_SESSIONS)} />
    </Example>
  );
}
