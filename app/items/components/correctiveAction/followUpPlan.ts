import { ITEM_TYPES } from "../../../listEngine/itemTypes";
import { getAbsoluteTime, type Moment } from "../listPlan/moment";
import { type Recipients, toListRecipientData } from "../listPlan/recipients";

/** What somebody has entered of a follow-up. */
export interface Plan {
  readonly title: string;
  /** What is to be done. The last one is empty, to write on. */
  readonly tasks: readonly string[];
  /** Unix seconds. */
  readonly displayTimestamp: number;
  readonly deadline: Moment;
  readonly recipients: Recipients;
  /** Roles that hear of it when it is overdue. */
  readonly notified: readonly string[];
}

export const isWritten = (text: string): boolean => text.trim() !== "";

/** The list that a plan asks for. */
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
