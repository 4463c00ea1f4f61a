import { ITEM_SCORE_MAP, ITEM_TYPES } from "../itemTypes";

interface Identified {
  readonly id: string;
}

/** The score of one possible answer. */
interface ScoreRow {
  readonly score?: number | null;
  readonly resultDouble?: number | null;
  readonly itemOption?: Identified | null;
}

interface ScoredItem extends Identified {
  readonly isMarkedNA?: boolean | null;
  readonly resultDouble?: number | null;
  readonly resultItemOption?: Identified | null;
  readonly subList?: { readonly score?: number | null; readonly maxPossibleScore?: number | null } | null;
  readonly itemTemplate?: {
    readonly type?: string | null;
    readonly itemScores?: readonly (ScoreRow | null | undefined)[] | null;
  } | null;
}

/** The fields of a queried list from which its score is computed. */
interface ScoredItems {
  readonly itemResults?: readonly (ScoredItem | null | undefined)[] | null;
}

interface Score {
  readonly score: number;
  readonly max: number;
}

const valueAt = (record: object, path: string): unknown =>
  path.split(".").reduce<unknown>((part, key) => (part as Record<string, unknown> | null)?.[key], record);

/** Null for an item whose answer has no score. */
function scoreOf(item: ScoredItem): Score | null {
  const { itemTemplate, subList } = item;
  const type = itemTemplate?.type ?? "";
  if (type === ITEM_TYPES.SUB_LIST)
    return subList?.score == null ? null : { score: subList.score, max: subList.maxPossibleScore ?? 0 };
  if (!Object.hasOwn(ITEM_SCORE_MAP, type)) return null;
  const { resultKey, scoreKey } = ITEM_SCORE_MAP[type as keyof typeof ITEM_SCORE_MAP];
  const answer = valueAt(item, resultKey);
  const rows = (itemTemplate?.itemScores ?? []).filter((row) => row != null);
  const given = answer == null ? undefined : rows.find((row) => valueAt(row, scoreKey) === answer);
  if (given?.score == null) return null;
  return { score: given.score, max: Math.max(...rows.map(({ score }) => score ?? 0)) };
}

/** The points for an answer. Null without a score or an answer. */
export const getPoints = (item: ScoredItem): number | null =>
  item.isMarkedNA ? null : (scoreOf(item)?.score ?? null);

const sum = ({ itemResults }: ScoredItems, ignoredIds: readonly string[], part: keyof Score): number => {
  const scores = (itemResults ?? []).flatMap((item) =>
    !item || item.isMarkedNA || ignoredIds.includes(item.id) ? [] : (scoreOf(item)?.[part] ?? []),
  );
  return Number(scores.reduce((total, score) => total + score, 0).toFixed(6));
};

/** The score of a list that has none stored yet. `ignoredIds` are hidden and read-only items. */
export const calcCurrentScore = (list: ScoredItems, ignoredIds: readonly string[]): number =>
  sum(list, ignoredIds, "score");

/** The most that the answered items could have scored. */
export const calcMaxPossibleScore = (list: ScoredItems, ignoredIds: readonly string[]): number =>
  sum(list, ignoredIds, "max");
