import type { ListProgress } from "./listProgress";

/** The fields of an item result that its rules need. Ids are global ids. */
export interface RuledItem {
  readonly id: string;
  readonly completionTimestamp?: number | null;
  /** The system has filled in the value, such as that of an earlier list. */
  readonly systemRecorded?: boolean | null;
  readonly isMarkedNA?: boolean | null;
  /** Oldest first: the last one counts. */
  readonly correctiveActions?: readonly (ListProgress | null | undefined)[] | null;
  readonly itemTemplate?: {
    readonly type?: string | null;
    readonly rules?: readonly (ItemRule | null | undefined)[] | null;
  } | null;
}

interface ItemRule {
  readonly actions?: readonly (ItemRuleAction | null | undefined)[] | null;
}

export interface ItemRuleAction {
  readonly id?: string | null;
  readonly type?: string | null;
  readonly isRequired?: boolean | null;
  /** JSON. */
  readonly variables?: string | null;
}
