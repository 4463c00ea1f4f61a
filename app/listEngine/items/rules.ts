import { type CorrectiveActionPayload, getPayload } from "./correctiveActionPayload";
import type { RuledItem } from "./types";

// The kinds of actions that rules have, as operations name them.
const CREATE_CORRECTIVE_ACTION_LIST_INSTANCE = "CREATE_CORRECTIVE_ACTION_LIST_INSTANCE";
export const PROBE_SOUND_ALERTS = "PROBE_SOUND_ALERTS";

export interface ItemRules {
  /** The list cannot be submitted before the corrective action is done. */
  readonly isBlocked: boolean;
  readonly createCorrectiveActionListInstance?: CorrectiveActionPayload;
}

/** What the rules of an item ask for. Of several corrective actions the last one is shown. */
export function getRules(itemResult: RuledItem): ItemRules {
  const payloads = (itemResult.itemTemplate?.rules ?? [])
    .flatMap((rule) => rule?.actions ?? [])
    .filter((action) => action?.type === CREATE_CORRECTIVE_ACTION_LIST_INSTANCE)
    .map((action) => action && getPayload(itemResult, action));
  return {
    isBlocked: payloads.some((payload) => payload?.isBlocking),
    createCorrectiveActionListInstance: payloads.at(-1) ?? undefined,
  };
}
