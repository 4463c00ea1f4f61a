import { ITEM_TYPES } from "../itemTypes";

interface ScoredItem {
  readonly resultDouble?: number | null;
  readonly resultItemOption?: { readonly id: string } | null;
  readonly isMarkedNA?: boolean | null;
  readonly itemTemplate?: {
    readonly type?: string | null;
    readonly itemScores?:
      | readonly {
          readonly score?: number | null;
          readonly resultDouble?: number | null;
          readonly itemOption?: { readonly id: string } | null;
        }[]
      | null;
  } | null;
}

/** What the answer earns. Nothing for items without a score and without an answer. */
export function getPoints({
  resultDouble,
  resultItemOption,
  isMarkedNA,
  itemTemplate,
}: ScoredItem): number | null {
  if (isMarkedNA || !itemTemplate) return null;
  const scores = itemTemplate.itemScores ?? [];
  const earned =
    itemTemplate.type === ITEM_TYPES.MULTIPLE_CHOICE
      ? resultItemOption && scores.find(({ itemOption }) => itemOption?.id === resultItemOption.id)
      : resultDouble != null && scores.find((score) => score.resultDouble === resultDouble);
  return (earned && earned.score) || null;
}
