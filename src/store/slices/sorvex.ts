/*
 * Loads the texts and feature lists that describe a goal's edition, and stores them by goal.
 * lookUpContent asks for the goal's own content first and, if that yields nothing, for the general
 * one; the reducer files either under the goal's id. Features feed two places: the plain list, and
 * the check lists grouped by splitFeatures, which are filled only from a goal's own features. The
 * readers throw when a required list is missing, which turns a badly shaped response into a
 * failure and sets off the fallback.
 */
import { NEET_PG_GOAL_UID } from '@kovani/app/models/learnerGoals';
import { editionContentUrl } from '@kovani/app/services/endpoints/editions';
import { readFlag, readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import { defineAction, defineRequest, type TypedRequest } from '../defineRequest';
import type { Thunk } from '../requestAction';
import { type ByKey, entryOf, reducerOf, withEntry } from '../sliceTools';

export interface EditionFeature {
  readonly name: string;
  readonly isHeader: boolean;
  readonly image: string;
  readonly bgColor: string;
  readonly isTesk: boolean;
  readonly isZelra: boolean;
  readonly isSorvex: boolean;
}

interface Highlight {
  readonly logo: string;
  readonly highlight: string;
}

interface EditionHighlights {
  readonly logoUrl: string;
  readonly header: string;
  readonly desc: string;
  readonly upgradeDesc: string;
  readonly highlights: readonly Highlight[];
  readonly upgradeHighlights: readonly Highlight[];
}

/** The check lists of the plan selection; empty if they failed to load. */
export interface SorvexValueProps {
  /** Shared by the main and the premium edition. */
  readonly sorvex?: readonly (EditionFeature & { readonly idx: number })[];
  /**
   * At most two, numbered 4 and 5, after the four places of the shared ones.
   */
  readonly sorvexOnly?: readonly (EditionFeature & { readonly idx: number })[];
  readonly allFeatures?: readonly EditionFeature[];
  readonly zelraProps?: readonly EditionFeature[];
}

/** A response without the list counts as a failure, so that the lookup falls back. */
function listIn(response: unknown, name: string) {
  // An empty array passes the check below: the content then counts as loaded, with nothing in it,
  // and no fallback follows.
  const list = readRecord(response)[name];
  if (!Array.isArray(list)) throw new Error(`The edition content has no "${name}"`);
  return readRecords(list);
}

const readFeatures = (response: unknown): readonly EditionFeature[] =>
  listIn(response, 'features').map((row) => ({
    name: readText(row.name),
    isHeader: readFlag(optional(row).isHeader),
    image: readText(optional(row).image),
    bgColor: readText(optional(row).bgColor),
    isTesk: readFlag(optional(row).isTesk),
    isZelra: readFlag(optional(row).isZelra),
    isSorvex: readFlag(row.isSorvex),
  }));

const readHighlight = (row: UnknownRecord) => ({
  logo: readText(row.logo),
  highlight: readText(row.highlight),
});

/**
 * Only highlights goes through listIn, so its absence fails the whole page. upgradeHighlights is
 * read without that check.
 */
function readHighlights(response: unknown): EditionHighlights {
  const page = readRecord(response);
  return {
    logoUrl: readText(readRecord(page.logo).url),
    header: readText(optional(page).header),
    desc: readText(page.desc),
    upgradeDesc: readText(page.upgradeDesc),
    highlights: listIn(page, 'highlights').map(readHighlight),
    upgradeHighlights: readRecords(page.upgradeHighlights).map(readHighlight),
  };
}

const readFaqs = (response: unknown) =>
  listIn(response, 'faqs').map((row) => ({ question: readText(row.question), answer: readText(row.answer) }));

/**
 * With five shared premium features and three exclusive ones, sorvex gets the first four with idx
 * 0 to 3, and sorvexOnly the first two with idx 4 and 5. The offset is fixed: with only two shared
 * features the numbers are 0, 1, 4 and 5.
 */
function splitFeatures(allFeatures: readonly EditionFeature[]): SorvexValueProps {
  const premium = (isShared: boolean, count: number, from: number) =>
    allFeatures
      .filter(({ isSorvex, isZelra }) => isSorvex && isZelra === isShared)
      .slice(0, count)
      .map((feature, index) => ({ ...feature, idx: from + index }));
  // zelraProps takes the first four isZelra features whether or not they are isSorvex, so it can
  // overlap with sorvex. It gets no idx.
  return {
    sorvex: premium(true, 4, 0),
    sorvexOnly: premium(false, 2, 4),
    allFeatures,
    zelraProps: allFeatures.filter(({ isZelra }) => isZelra).slice(0, 4),
  };
}

/** A goal's own texts about its premium edition. */
const ownKindOf = (goalId: string) => `sorvex-${goalId}`;

interface ContentParams {
  /**
   * Not part of the URL: it says where the reducer stores the result, while kind picks the
   * content.
   */
  readonly goalId: string;
  readonly kind?: string;
}

/** Quiet, because a goal without content of its own is normal and the screens have failure views. */
const contentRequest = <Data>(
  name: string,
  page: Parameters<typeof editionContentUrl>[0],
  read: (response: unknown) => Data,
) =>
  defineRequest(`sorvex/GET_SUBSCRIPTION_${name}`, {
    // The default serves the URL only. A caller that omits kind leaves it undefined in the params,
    // and the reducer sees it so.
    url: ({ kind = 'sorvex' }: ContentParams) => editionContentUrl(page, kind),
    read,
    // Groups the requests by goal, so that loading one goal does not displace the load of another.
    // The two requests of a lookup share a group, but lookUpContent sends the second only after
    // the first has ended.
    latest: ({ goalId }) => goalId,
    quiet: true,
  });

export const getSubscriptionInfo = contentRequest('INFO', 'info', readRecord);
export const getSubscriptionFeatures = contentRequest('FEATURES', 'features', readFeatures);
export const getSubscriptionHighlights = contentRequest('HIGHLIGHTS', 'highlights', readHighlights);
export const getSubscriptionFAQs = contentRequest('FAQ', 'faqs', readFaqs);

/**
 * Asks for the goal's own features without a fallback and stores only the grouped lists; the
 * features entry stays as it was.
 */
export const getSubscriptionFeaturesForSorvex = defineRequest('sorvex/GET_SUBSCRIPTION_FEATURES_SORVEX', {
  url: (goalId: string) => editionContentUrl('features', ownKindOf(goalId)),
  read: (response) => splitFeatures(readFeatures(response)),
  quiet: true,
});
export const getSubscriptionFeaturesSorvexFail = defineAction<string>(
  'sorvex/GET_SUBSCRIPTION_FEATURES_SORVEX_FAIL',
);

/** These failures leave the goal without an entry, so that the plans ask again. */
const RETRIED_STATUSES = [401, 403, 404, 500, 502, 503, 504];

/** The name of a goal's premium product. */
export const premiumKindOf = (goalId: string) => (goalId === NEET_PG_GOAL_UID ? 'stepvale' : 'sorvex');

/** Loads the goal's own content, or else the general one. Resolves with undefined if both fail. */
export const lookUpContent =
  <Data>(
    request: TypedRequest<ContentParams, Data>,
    goalId: string,
    general: string = premiumKindOf(goalId),
  ): Thunk<Promise<Data | undefined>> =>
  async (dispatch) => {
    // Goal 'abc' with the general kind 'sorvex' asks for 'sorvex-abc' and then 'sorvex'. Another
    // general kind, such as 'stepvale', has no version by goal and is used as it is.
    const own = general === 'sorvex' ? ownKindOf(goalId) : general;
    const response =
      (await dispatch(request({ goalId, kind: own }))) ??
      (await dispatch(request({ goalId, kind: general })));
    return response?.data;
  };

/** Loads what the editions include, unless it is at hand. Resolves with undefined on failure. */
export const loadEditionFeatures =
  (goalId: string): Thunk<Promise<readonly EditionFeature[] | undefined>, Root> =>
  async (dispatch, getState) =>
    selectEditionFeatures(getState(), goalId) ?? dispatch(lookUpContent(getSubscriptionFeatures, goalId));

/** Everything is keyed by goal. */
interface SorvexState {
  readonly info: ByKey<UnknownRecord>;
  /**
   * Either the goal's own features or the general ones, whichever loaded last.
   */
  readonly features: ByKey<readonly EditionFeature[]>;
  readonly highlights: ByKey<EditionHighlights>;
  readonly faqs: ByKey<ReturnType<typeof readFaqs>>;
  /**
   * An empty object marks a failure that is not to be retried; a missing entry means that nothing
   * is settled yet.
   */
  readonly sorvexValueProps: ByKey<SorvexValueProps>;
}

/**
 * Makes the success handler for one field. The type of data follows from the field's name, so a
 * request can't be wired to a field of another shape.
 */
const storeIn =
  <Name extends keyof SorvexState>(name: Name) =>
  (state: SorvexState, { goalId }: ContentParams, data: SorvexState[Name][string]): SorvexState => ({
    ...state,
    [name]: withEntry<unknown>(state[name], goalId, data),
  });

/**
 * Takes the bare goal id, the parameter of getSubscriptionFeaturesForSorvex, and so serves
 * directly as that request's success handler.
 */
const withValueProps = (state: SorvexState, goalId: string, groups: SorvexValueProps) =>
  storeIn('sorvexValueProps')(state, { goalId }, groups);

export const sorvexReducer = reducerOf<SorvexState>(
  { info: {}, features: {}, highlights: {}, faqs: {}, sorvexValueProps: {} },
  {
    ...getSubscriptionInfo.on({ success: storeIn('info') }),
    ...getSubscriptionFeatures.on({
      success(state, params, features) {
        const next = storeIn('features')(state, params, features);
        // General features go into the plain list alone; splitting them would present them as the
        // goal's own check lists.
        return params.kind === ownKindOf(params.goalId)
          ? withValueProps(next, params.goalId, splitFeatures(features))
          : next;
      },
    }),
    ...getSubscriptionHighlights.on({ success: storeIn('highlights') }),
    ...getSubscriptionFAQs.on({ success: storeIn('faqs') }),
    ...getSubscriptionFeaturesForSorvex.on({
      success: withValueProps,
      // A failure without a status counts as 0, which is not among the retried ones, so it stores
      // an empty entry, as a 400 does. A 404 or 503 leaves the state unchanged.
      failure: (state, goalId, { status = 0 }) =>
        RETRIED_STATUSES.includes(status) ? state : withValueProps(state, goalId, {}),
    }),
  },
);

interface Root {
  readonly sorvex: SorvexState;
}

/**
 * loadEditionFeatures relies on this being undefined for a goal not loaded yet; an empty list
 * counts as at hand and is not requested again.
 */
export const selectEditionFeatures = ({ sorvex }: Root, goalId: string) => entryOf(sorvex.features, goalId);
export const selectSorvexHighlights = ({ sorvex }: Root, goalId: string) =>
  entryOf(sorvex.highlights, goalId);
export const selectSorvexFaqs = ({ sorvex }: Root, goalId: string) => entryOf(sorvex.faqs, goalId);
/**
 * Callers must tell undefined, nothing stored, from an empty object, whose lists are all absent.
 */
export const selectSorvexValueProps = ({ sorvex }: Root, goalId: string) =>
  entryOf(sorvex.sorvexValueProps, goalId);
