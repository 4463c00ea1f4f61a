import { newId } from "../../../core/uuid";
import { getAbsoluteTime, type Moment } from "../../../items/components/listPlan/moment";
import { ANYBODY, type Recipients, toListRecipientData } from "../../../items/components/listPlan/recipients";
import { ITEM_TYPES, type ItemTypeName } from "../../../listEngine/itemTypes";

/** PERSON is left out, since no item is stored with it. */
export type DraftItemType = Exclude<ItemTypeName, typeof ITEM_TYPES.PERSON>;

export interface DraftItem {
  readonly id: string;
  readonly type: DraftItemType;
  readonly promptText: string;
}

export type NotificationType = "LIST_DISPLAYED" | "LIST_OVERDUE" | "LIST_COMPLETED";
export type NotificationMethod = "SMS" | "EMAIL";

/** The roles are notified of each of the events, by each of the methods. */
export interface DraftNotifications {
  readonly notificationRoles: readonly string[];
  readonly notificationTypes: readonly NotificationType[];
  readonly notificationMethods: readonly NotificationMethod[];
}

/** A list that somebody is making without a template. */
export interface ListDraft extends DraftNotifications {
  /** At least one item. */
  readonly items: readonly DraftItem[];
  readonly recipients: Recipients;
  /** Unix seconds. Null until somebody chooses a time: the list then appears at once. */
  readonly displayTimestamp: number | null;
  readonly deadline: Moment;
  readonly expire: Moment;
}

export const defaultNotificationState: DraftNotifications = {
  notificationRoles: [],
  notificationTypes: [],
  notificationMethods: [],
};

export const newItem = (): DraftItem => ({ id: newId(), type: ITEM_TYPES.CHECKMARK, promptText: "" });

export const getInitialListFromScratch = (): ListDraft => ({
  items: [newItem()],
  recipients: ANYBODY,
  displayTimestamp: null,
  deadline: [8, "Hours"],
  expire: [9, "Hours"],
  ...defaultNotificationState,
});

export const changeItem = (
  items: readonly DraftItem[],
  id: string,
  changes: Partial<DraftItem>,
): readonly DraftItem[] => items.map((item) => (item.id === id ? { ...item, ...changes } : item));

export const deleteItem = (items: readonly DraftItem[], id: string): readonly DraftItem[] =>
  items.length > 1 ? items.filter((item) => item.id !== id) : items;

/** The input of the mutation. It has no title, since the list is called after its first item. */
export const getFromScratchPayload = (
  locationId: string | null,
  draft: ListDraft,
  displayTimestamp: number,
) => ({
  locationId,
  listBuilder: {
    items: draft.items,
    listTitle: null,
    displayTimestamp,
    deadlineTimestamp: getAbsoluteTime(draft.deadline, displayTimestamp),
    expireTimestamp: getAbsoluteTime(draft.expire, displayTimestamp),
    isTopLevel: true,
    listRecipientData: toListRecipientData(draft.recipients),
    notifications: draft.notificationTypes.map((type) => ({
      type,
      roleIds: draft.notificationRoles,
      methods: draft.notificationMethods,
    })),
  },
});
