import { getContextInfo } from "../../core/context";
import { nowInSeconds } from "../../core/time";
import { idOf, newId } from "../../core/uuid";
import { type Batch, dbManager, insertRows, takeUpRows, updateRow } from "../../database";
import { ItemResult as ItemResultTable } from "../../database/entities/itemResults";
import {
  AdHocItemTemplate as ItemEntryTable,
  ItemTemplate as ItemTemplateTable,
} from "../../database/entities/itemTemplates";
import {
  COMPLETE_PERMISSION,
  ListInstance,
  ListPermission as ListPermissionTable,
  ListTemplate,
  ListTemplateHasItemTemplate as ItemOfTemplateTable,
} from "../../database/entities/lists";
import { ERRORS } from "../constants";
import { countLists, getAncestorListInstanceIds } from "../counts/recount";
import { creates, type CreatingBatch } from "./creates";

/** A list that a person puts together on the device. Ids are database ids, times unix seconds. */
export interface OwnList {
  readonly title: string;
  readonly displayTimestamp: number | null;
  readonly deadlineTimestamp: number | null;
  readonly expireTimestamp: number | null;
  readonly items: readonly { readonly type: number; readonly text: string }[];
  readonly isForAll: boolean;
  readonly assignedId: string | null;
  readonly roleIds: readonly string[];
  readonly notifications: readonly {
    readonly type: number;
    readonly roleIds: readonly string[];
    readonly methods: readonly number[];
  }[];
}

interface EmptyList {
  readonly personId: string | null;
  /** For a follow-up: its id, which that of its template follows from, and when it was called for. */
  readonly id?: string;
  readonly time?: number;
  /** The list and the item that ask for it. */
  readonly parentListInstanceId?: string;
  readonly sourceItemTemplateParentId?: string | null;
}

/** Creates a list without items, with a template of its own. */
export function createEmptyList({
  personId,
  parentListInstanceId,
  sourceItemTemplateParentId = null,
  id = newId(),
  time: now = nowInSeconds(),
}: EmptyList): CreatingBatch & { readonly listTemplateId: string } {
  const { locationId, companyId } = getContextInfo();
  const listTemplateId = idOf(id, "template");
  const common = {
    locationId,
    companyId,
    hideComplete: 0,
    useForScoring: 0,
    bump: 0,
    active: 1,
    createTime: now,
    updateTime: now,
    displayTime: now,
  };
  const batch = creates(id, [
    ...takeUpRows(ListTemplate, [
      {
        ...common,
        id: listTemplateId,
        title: "",
        adHoc: 1,
        shareAll: 1,
        assignedCanCreate: 0,
        manageCanCreate: 0,
        assignedCanSeeScore: 0,
        manageCanSeeScore: 0,
        isIndividual: 0,
        plannedCASourceItemTemplateParentId: sourceItemTemplateParentId,
      },
    ]),
    ...takeUpRows(ListInstance, [
      {
        ...common,
        id,
        listId: listTemplateId,
        createPersonId: personId,
        rootListInstanceId: parentListInstanceId ?? id,
        isTopLevel: parentListInstanceId ? 0 : 1,
        serverDeleted: 0,
        incompleteCount: 0,
        lateCount: 0,
        onTimeCount: 0,
        unsweptCount: 0,
        unresolvedNoteCount: 0,
      },
    ]),
  ]);
  return Object.assign(batch, { listTemplateId });
}

/** Creates a list that somebody has made without a template. */
export function createOwnList(own: OwnList, personId: string | null): CreatingBatch {
  const list = createEmptyList({ personId });
  return creates(list.id, [...list, ...fillList(list, own), ...countLists([list.id], null)]);
}

const READ_FOLLOW_UP = `SELECT list.id, list.listId AS listTemplateId,
    EXISTS (SELECT 1 FROM ItemResult WHERE listInstanceId = list.id AND active = 1) AS isPlanned
  FROM ItemResultSubListInstance link
  JOIN ListInstance list ON list.id = link.listInstanceId AND list.active = 1
  JOIN RuleAction action ON action.id = link.ruleActionId
  WHERE link.itemResultId = ? AND link.active = 1
    AND CASE WHEN json_valid(action.variables) THEN action.variables ->> 'isFollowUp' END
  ORDER BY list.createTime DESC LIMIT 1`;

/** Managers may use a list, too. */
const READ_USERS = `SELECT DISTINCT template.shareAll, permission.groupId
  FROM ListInstance list JOIN ListTemplate template ON template.id = list.listId
  LEFT JOIN ListPermission permission ON permission.listId = template.id AND permission.active = 1
    AND template.shareAll IS NOT 1
  WHERE list.id = ?`;

/** Who may use a list, whomever it is assigned to. */
async function readUsers(listInstanceId: string): Promise<Pick<OwnList, "isForAll" | "roleIds">> {
  const rows = await dbManager.runReadQuery(READ_USERS, [listInstanceId]);
  return {
    isForAll: rows[0]?.shareAll === 1,
    roleIds: rows.flatMap(({ groupId }) => (groupId === null ? [] : String(groupId))),
  };
}

/**
 * Fills the list of a follow-up, which the item's rule has created empty. One for a single person is also seen by whoever
 * may use the list that asked for it, as that person may be ill or have left.
 */
export async function planFollowUp(itemResultId: string, own: OwnList): Promise<CreatingBatch> {
  const [row] = await dbManager.runReadQuery(READ_FOLLOW_UP, [itemResultId]);
  if (!row) throw new Error(ERRORS.FOLLOW_UP_GONE);
  if (row.isPlanned) throw new Error(ERRORS.FOLLOW_UP_PLANNED);
  const list = { id: String(row.id), listTemplateId: String(row.listTemplateId) };
  const lists = await getAncestorListInstanceIds(list.id);
  // Sections and corrective actions follow the list at their top, which comes last.
  const users = own.assignedId === null ? null : await readUsers(lists.at(-1) ?? list.id);
  return creates(list.id, [...fillList(list, { ...own, ...users }), ...countLists(lists, null)]);
}

/**
 * Adds the title, times and items to an empty list. From then on it is shown among the other lists. Its submitted items
 * are not hidden, and it is completed as a whole.
 */
function fillList(
  { id, listTemplateId }: { readonly id: string; readonly listTemplateId: string },
  own: OwnList,
): Batch {
  const { locationId, companyId } = getContextInfo();
  const now = nowInSeconds();
  const times = { createTime: now, updateTime: now, active: 1 };
  const items = own.items.map((item, sortOrder) => ({ ...item, id: newId(), sortOrder }));
  return [
    ...updateRow(ListTemplate, {
      id: listTemplateId,
      title: own.title,
      shareAll: own.isForAll ? 1 : 0,
      updateTime: now,
    }),
    ...insertRows(
      ListPermissionTable,
      own.roleIds.map((groupId) => ({
        ...times,
        listId: listTemplateId,
        groupId,
        companyId,
        permissionType: COMPLETE_PERMISSION,
      })),
    ),
    ...insertRows(
      ItemTemplateTable,
      items.map(({ id: itemId, type, text, sortOrder }) => ({
        ...times,
        id: itemId,
        parentId: itemId,
        listId: listTemplateId,
        type,
        text,
        sortOrder,
        required: 1,
        manualEntryEnabled: 1,
      })),
    ),
    ...insertRows(
      ItemOfTemplateTable,
      items.map((item) => ({ listTemplateId, parentItemTemplateId: item.id })),
    ),
    ...insertRows(
      ItemEntryTable,
      items.map((item) => ({
        ...times,
        itemTemplateId: item.id,
        listTemplateId,
        sortOrder: item.sortOrder,
      })),
    ),
    ...notify(listTemplateId, own.notifications),
    ...updateRow(ListInstance, {
      id,
      instanceTitle: own.title,
      displayTime: own.displayTimestamp ?? now,
      deadline: own.deadlineTimestamp,
      expireTime: own.expireTimestamp,
      assignedId: own.assignedId,
      isTopLevel: 1,
      rootListInstanceId: id,
      updateTime: now,
    }),
    ...insertRows(
      ItemResultTable,
      items.map((item) => ({
        ...times,
        listInstanceId: id,
        itemTemplateId: item.id,
        sortOrder: item.sortOrder,
        isDisplayed: 1,
        swept: 0,
        locationId,
      })),
    ),
  ];
}

function notify(listTemplateId: string, notifications: OwnList["notifications"]): Batch {
  const { locationId, companyId } = getContextInfo();
  if (!locationId || !companyId) return [];
  const repository = dbManager.connections.write.getRepository("Notification");
  for (const { type, roleIds, methods } of notifications)
    for (const roleId of roleIds)
      repository.createWithMethodAndType({
        locationId,
        companyId,
        roleId,
        listTemplateId,
        types: [String(type)],
        methods: methods.map(String),
      });
  return repository.getQueries();
}
