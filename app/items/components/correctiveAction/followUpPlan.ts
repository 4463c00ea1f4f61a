import { ITEM_TYPES } from "../../../listEngine/itemTypes";
import { getAbsoluteTime, type Moment } from "../listPlan/moment";
import { type Recipients, toListRecipientData } from "../listPlan/recipients";

/** The contents of the form for a follow-up. */
export interface Plan {
  readonly title: string;
  /** The tasks. The last one is always empty, for the next text. */
  readonly tasks: readonly string[];
  /** Unix seconds. */
  readonly displayTimestamp: number;
  readonly deadline: Moment;
  readonly recipients: Recipients;
  /** Ids of roles that are notified when the list is overdue. */
  readonly notified: readonly string[];
}

export const isWritten = (text: string): boolean => text.trim() !== "";

/** The input that makes the planned list. */
export const buildListData = ({ title, tasks, displayTimestamp, deadline, recipients, notified }: Plan) => ({
  listTitle: title.trim(),
  displayTimestamp,
  deadlineTimestamp: getAbsoluteTime(deadline, displayTimestamp),
  items: tasks.filter(isWritten).map((text) => ({ type: ITEM_TYPES.CHECKMARK, promptText: text.trim() })),
  listRecipientData: toListRecipientData(recipients),
  notifications:
    deadline !== null && notified.length > 0
      ? [{ type: "LIST_OVERDUE", roleIds: notified, methods: ["PUSH", "EMAIL"] } as const]
      : [],
});
