import { ITEM_TYPES } from "../../../listEngine/itemTypes";

export type Recipients = "everybody" | "person" | "roles" | "me";

/** What somebody has entered of a follow-up. */
export interface Plan {
  readonly title: string;
  /** What is to be done. The last one is empty, to write on. */
  readonly tasks: readonly string[];
  /** Unix seconds; now if not given. */
  readonly display?: number;
  readonly due?: number;
  readonly recipients: Recipients;
  readonly personId?: string;
  readonly roleIds: readonly string[];
  /** Roles that hear of it when it is overdue. */
  readonly notified: readonly string[];
}

export const isWritten = (text: string): boolean => text.trim() !== "";

/** The list that a plan asks for. */
export const buildListData = (plan: Plan) => {
  const { title, tasks, display, due, recipients, personId, roleIds, notified } = plan;
  return {
    listTitle: title.trim(),
    displayTimestamp: display,
    deadlineTimestamp: due,
    items: tasks.filter(isWritten).map((text) => ({ type: ITEM_TYPES.CHECKMARK, promptText: text.trim() })),
    listRecipientData: {
      onlyMe: recipients === "me",
      specificPerson: recipients === "person" && personId ? [personId] : [],
      specificRoles: recipients === "roles" ? roleIds : [],
    },
    notifications:
      due !== undefined && notified.length > 0
        ? [{ type: "LIST_OVERDUE", roleIds: notified, methods: ["PUSH", "EMAIL"] } as const]
        : [],
  };
};
