import { toGlobalId } from "../../../core/globalId";
import { dbManager, type SqlRow } from "../../../database";
import { groupBy } from "../groupBy";
import { countItems, type ItemCounts, type ItemFacts } from "./categories";
import { itemFactsSql } from "./itemFacts";

interface CorrectiveActionList {
  readonly completionTimestamp?: number | null;
  readonly incompleteCount?: number | null;
  readonly onTimeCount?: number | null;
  readonly lateCount?: number | null;
}

/** The fields of a list, as screens query it, from which its items are counted. */
export interface CountableList {
  readonly deadlineTimestamp?: number | null;
  readonly itemResults?: readonly (CountableItem | null | undefined)[] | null;
}

export interface CountableItem {
  readonly id: string;
  readonly isDisplayed?: boolean | null;
  readonly isSwept?: boolean | null;
  readonly completionTimestamp?: number | null;
  readonly correctiveActions?: readonly (CorrectiveActionList | null | undefined)[] | null;
  readonly itemTemplate?: {
    readonly type?: string | null;
    readonly isRequired?: boolean | null;
    readonly rules?:
      | readonly ({
          readonly actions?:
            | readonly ({
                readonly type?: string | null;
                readonly isRequired?: boolean | null;
                readonly variables?: string | null;
              } | null)[]
            | null;
        } | null)[]
      | null;
  } | null;
}

/** By the names that operations give the types. */
const READ_ONLY_NAMES: readonly string[] = ["SUBTITLE", "TEXT", "FORMULA"];

export const checkIsReadOnlyType = ({ itemTemplate }: Pick<CountableItem, "itemTemplate">): boolean =>
  READ_ONLY_NAMES.includes(itemTemplate?.type ?? "");

const isFollowUp = (variables: string | null | undefined): boolean => {
  try {
    return Boolean((JSON.parse(variables ?? "{}") as { readonly isFollowUp?: boolean } | null)?.isFollowUp);
  } catch {
    return false;
  }
};

/** A required corrective action is still open. A follow-up list is done as soon as it holds anything. */
function isBlocked({ itemTemplate, correctiveActions }: CountableItem): boolean {
  const raised = correctiveActions?.at(-1);
  if (!raised) return false;
  const isEmpty = !raised.incompleteCount && !raised.onTimeCount && !raised.lateCount;
  return (itemTemplate?.rules ?? [])
    .flatMap((rule) => rule?.actions ?? [])
    .some(
      (action) =>
        action?.type === "CREATE_CORRECTIVE_ACTION_LIST_INSTANCE" &&
        action.isRequired === true &&
        (isFollowUp(action.variables) ? isEmpty : raised.completionTimestamp == null),
    );
}

/** Counts the items of a list that a screen shows. */
export const getCounts = ({ deadlineTimestamp, itemResults }: CountableList): ItemCounts =>
  countItems(
    // An item whose template is not there can be neither shown nor answered.
    (itemResults ?? []).flatMap((item): ItemFacts | [] => {
      if (!item?.itemTemplate) return [];
      const { id, completionTimestamp, itemTemplate } = item;
      const isReadOnly = checkIsReadOnlyType(item);
      return {
        id,
        isReadOnly,
        isAsked: item.isDisplayed !== false && !isReadOnly,
        isComplete: completionTimestamp != null,
        isLate:
          completionTimestamp != null && deadlineTimestamp != null && completionTimestamp > deadlineTimestamp,
        isSwept: Boolean(item.isSwept),
        isRequired: Boolean(itemTemplate.isRequired),
        isBlocked: isBlocked(item),
      };
    }),
  );

const factsOf = (row: SqlRow): ItemFacts => ({
  id: toGlobalId("ItemResult", String(row.id)),
  isAsked: row.isAsked === 1,
  isReadOnly: row.isReadOnly === 1,
  isComplete: row.isComplete === 1,
  isLate: row.isLate === 1,
  isSwept: row.isSwept === 1,
  isRequired: row.isRequired === 1,
  isBlocked: row.isBlocked === 1,
});

/** Counts the items of stored lists, by list. */
export async function getStoredCounts(
  listInstanceIds: readonly string[],
): Promise<ReadonlyMap<string, ItemCounts>> {
  const rows = await dbManager.runReadQuery(itemFactsSql("SELECT value FROM json_each(?)"), [
    JSON.stringify(listInstanceIds),
  ]);
  const byList = groupBy(rows, ({ listInstanceId }) => String(listInstanceId));
  return new Map(listInstanceIds.map((id) => [id, countItems((byList.get(id) ?? []).map(factsOf))]));
}
