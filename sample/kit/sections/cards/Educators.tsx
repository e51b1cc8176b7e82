/*
 * Shows educators as cards, as names and as ratings, varying one record per case.
 * `sample.educator` takes a position in the sample world and optional record fields to overwrite,
 * so a state such as being followed or having no picture is set on the record before the User
 * model is built. Each render builds these models anew, so nothing done to one lasts past the next
 * render.
 */
import { EducatorCard } from '@kovani/app/ui-components/composite/cards/EducatorCard';
import { EducatorName } from '@kovani/app/ui-components/composite/EducatorName';
import { Ratings } from '@kovani/app/ui-components/composite/Ratings';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Example } from '../../Example';
import { sample } from '../../sampleModels';
import { levelBadge } from '../../samplePictures';

/**
 * Passed as `levelData` to a single card, which also gets a `level_info` with a goal name through
 * its record, so that the level can be shown together with the goal.
 */
const LEVEL = { name: 'Legend', color: { primary: T.COLOR_PURPLE }, asset: { badge: levelBadge } };
const follow = () => {};
/**
 * Overwrites `is_following` in the record of educator 4, so that card starts as followed whatever
 * the sample learner's state says.
 */
const followed = { is_following: true };

/**
 * The card without a picture nulls both `avatar` and `avatar_v1`, since overriding one would leave
 * the other's URL in the record. `rating` is given as text and as the number 0, which covers the
 * zero case too.
 */
export function Examples() {
  return (
    <>
      <Example wide title="EducatorCard">
        <EducatorCard onFollowButtonPress={follow} user={sample.educator(0)} showStats />
        <EducatorCard onFollowButtonPress={follow} user={sample.educator(4, followed)} showStats />
        <EducatorCard
          onFollowButtonPress={follow}
          user={sample.educator(2, { level_info: { goal: { name: 'NEET UG' } } })}
          type="small"
          isButtonTypeHollow
          levelData={LEVEL}
          showLevelWithGoal
          isNameFontBold
        />
        <EducatorCard
          onFollowButtonPress={follow}
          user={sample.educator(3)}
          type="small"
          isLive
          subText="Organic chemistry: alcohols"
        />
        <EducatorCard
          onFollowButtonPress={follow}
          user={sample.educator(5, { avatar: null, avatar_v1: null })}
          type="small"
          rank={4}
          subText="1.2M minutes"
        />
        <EducatorCard
          onFollowButtonPress={follow}
          user={sample.educator(6)}
          type="small"
          showBorder
          showFollow={false}
          increaseAvatarNameMargin
          subText="120k Followers"
        />
      </Example>
      <Example title="EducatorName">
        <EducatorName size="mini" educator={sample.educator(7)} />
        <EducatorName educator={sample.educator(8)} extraLabel="and 2 more" />
        <EducatorName size="large" educator={sample.educator(4)} />
        <EducatorName truncate bold={false} educator={sample.educator(9)} />
        <EducatorName
          useHighlighter
          highlight={['naray']}
          highlightStyle={{ color: T.COLOR_ERROR }}
          educator={sample.educator(10)}
        />
        <KvView style={{ padding: 8, backgroundColor: T.COLOR_BLACK_BG }}>
          <EducatorName isCourseCardVariationTitle size="large" educator={sample.educator(11)} />
        </KvView>
      </Example>
      <Example row title="Ratings">
        <Ratings rating="4.5" numberOfRating="(120 ratings)" />
        <Ratings showStarFirst showRatingsCount={false} rating="3.9" />
        <Ratings rating={0} numberOfRating="(0 ratings)" />
      </Example>
    </>
  );
}
