import { getContextInfo } from "../../core/context";
import { getId } from "../../core/globalId";
import { nowInSeconds } from "../../core/time";
import { idOf, newId } from "../../core/uuid";
import { type RowOf, takeUpRows } from "../../database";
import {
  ItemResult as ItemResultTable,
  ItemResultSubListInstance as LinkTable,
} from "../../database/entities/itemResults";
import { NAType } from "../../database/entities/itemTemplates";
import { ListInstance as ListInstanceTable } from "../../database/entities/lists";
import { countLists } from "../counts/recount";
import { answerFormulas, type CreatedItem, type NewResult, readSavedValues } from "./carriedOver";
import { creates, type CreatingBatch } from "./creates";
import { type ItemToCreate, readTemplateTree, type TemplateTree } from "./templateTree";

interface NewList {
  readonly listTemplateId: string;
  /** The id of a list that follows from an answer. Those of its items and of all below it follow from it. */
  readonly id?: string;
  /** By default the person who is signed in. */
  readonly personId?: string | null;
  /** Unix seconds, by default now. */
  readonly time?: number;
  readonly instanceTitle?: string | null;
  /** Unix seconds, as the next two. */
  readonly displayTimestamp?: number | null;
  readonly deadlineTimestamp?: number | null;
  readonly expireTimestamp?: number | null;
  readonly assignedId?: string | null;
  /** False for a corrective action. */
  readonly isTopLevel?: boolean;
  /** The list at the top of the tree; by default this one. */
  readonly rootListInstanceId?: string | null;
  /** The place of the item that the list belongs to. Empty for a list that stands alone. */
  readonly templatePath?: string;
  readonly shouldMarkAllItemsOOO?: boolean;
}

/** How deep sub-lists are created below a list. */
const DEFAULT_DEPTH = 10;

interface PlannedItem {
  readonly item: ItemToCreate;
  /** The item's place in the tree, which is the same in all lists of these templates. */
  readonly path: string;
  readonly subList: PlannedList | null;
}
interface PlannedList {
  readonly listTemplateId: string;
  readonly items: readonly PlannedItem[];
}

function planList(
  items: TemplateTree["items"],
  listTemplateId: string,
  place: { readonly path: string; readonly depth: number; readonly above: readonly string[] },
): PlannedList {
  const above = [...place.above, listTemplateId];
  return {
    listTemplateId,
    items: (items.get(listTemplateId) ?? []).map((item) => {
      const path = [place.path, listTemplateId, item.parentId].filter(Boolean).join("/");
      const below = item.subListTemplateId;
      // Leaves out a template that contains itself, which would never end.
      const hasSubList = below !== null && place.depth >= 1 && !above.includes(below);
      const subList = hasSubList ? planList(items, below, { path, depth: place.depth - 1, above }) : null;
      return { item, path, subList };
    }),
  };
}

const allItems = ({ items }: PlannedList): readonly PlannedItem[] =>
  items.flatMap((planned) => [planned, ...(planned.subList ? allItems(planned.subList) : [])]);

/**
 * Prepares a list with its items and all lists below it. The batch creates everything in one transaction, with the
 * counts, and has the new list's id.
 */
export async function createWithChildren(
  list: NewList,
  { depth = DEFAULT_DEPTH }: { readonly depth?: number } = {},
): Promise<CreatingBatch> {
  const tree = await readTemplateTree(list.listTemplateId);
  const plan = planList(tree.items, list.listTemplateId, { path: list.templatePath ?? "", depth, above: [] });
  const carriesOver = ({ item }: PlannedItem) =>
    Boolean(item.usePreviousResult) || (item.naType === NAType.OutOfOrder && tree.isOutOfOrderEnabled);
  const savedValues = await readSavedValues(
    allItems(plan)
      .filter(carriesOver)
      .map(({ path }) => path),
  );

  const { locationId, companyId, personId } = getContextInfo();
  const createPersonId = list.personId === undefined ? getId(personId) : list.personId;
  const now = list.time ?? nowInSeconds();
  const times = { createTime: now, updateTime: now, active: 1 };
  const id = list.id ?? newId();
  const idAt = (path: string, kind: string) => (list.id ? idOf(list.id, path, kind) : newId());
  const rootListInstanceId = list.rootListInstanceId ?? id;

  const lists: Partial<RowOf<typeof ListInstanceTable>>[] = [];
  const results: NewResult[] = [];
  const links: Partial<RowOf<typeof LinkTable>>[] = [];
  /** The new lists, each after those below it. */
  const toCount: string[] = [];

  const addList = (
    { listTemplateId, items }: PlannedList,
    own: Partial<RowOf<typeof ListInstanceTable>> & { readonly id: string },
    isOutOfOrder: boolean,
  ) => {
    const template = tree.lists.get(listTemplateId);
    lists.push({
      listId: listTemplateId,
      displayTime: list.displayTimestamp ?? null,
      deadline: list.deadlineTimestamp ?? null,
      expireTime: list.expireTimestamp ?? null,
      locationId,
      companyId: companyId ?? template?.companyId ?? null,
      createPersonId,
      rootListInstanceId,
      hideComplete: template?.hideComplete ?? null,
      useForScoring: template?.useForScoring ?? null,
      incompleteCount: 0,
      lateCount: 0,
      onTimeCount: 0,
      unsweptCount: 0,
      unresolvedNoteCount: 0,
      ...times,
      ...own,
    });
    const created = items.map(({ item, path, subList }): CreatedItem => {
      const itemResultId = idAt(path, "item");
      const saved = savedValues.get(path);
      const isRecorded = isOutOfOrder || saved !== undefined;
      if (subList) {
        const listInstanceId = idAt(path, "list");
        // When a sub-list item is out of order, so are all items of its list.
        addList(subList, { id: listInstanceId, isTopLevel: 0 }, isOutOfOrder || saved === null);
        links.push({
          id: idAt(path, "link"),
          itemResultId,
          listInstanceId,
          createdPersonId: createPersonId,
          locationId,
          ...times,
        });
      }
      const result = {
        id: itemResultId,
        listInstanceId: own.id,
        itemTemplateId: item.itemTemplateId,
        assignmentId: item.assignmentId,
        sortOrder: item.sortOrder,
        isDisplayed: item.numberOfDisplayCriteria > 0 ? 0 : 1,
        locationId,
        swept: 0,
        ...(isRecorded && {
          resultDouble: isOutOfOrder ? null : saved,
          completionTime: now,
          systemRecorded: 1,
        }),
        ...times,
      };
      return { item, result, isCarriedOver: isRecorded && !isOutOfOrder };
    });
    results.push(...answerFormulas(created, now));
    toCount.push(own.id);
  };
  addList(
    plan,
    {
      id,
      instanceTitle: list.instanceTitle ?? null,
      assignedId: list.assignedId ?? null,
      isTopLevel: list.isTopLevel === false ? 0 : 1,
    },
    list.shouldMarkAllItemsOOO ?? false,
  );

  return creates(id, [
    ...takeUpRows(ListInstanceTable, lists),
    ...takeUpRows(ItemResultTable, results),
    ...takeUpRows(LinkTable, links),
    ...countLists(toCount, null),
  ]);
}
