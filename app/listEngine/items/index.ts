/** What screens ask about an item: its value, its rules, how far its corrective action has come. Reads no database. */
export { isListEmpty, isPristine } from "./listProgress";
export {
  isItemWillTriggerCorrectiveAction,
  isMeasurementWillTriggerCorrectiveAction,
  isRangeWillTriggerCorrectiveAction,
} from "./correctiveActionTriggers";
export { isBlockingConditionalDisplayTrigger, ITEM_RESULT_VIEW_STATES } from "./conditionalDisplay";
export { checkIsBlocking, type CorrectiveActionPayload, getPayload } from "./correctiveActionPayload";
export {
  checkHasPendingCorrectiveAction,
  checkIsComplete,
  checkIsReadOnlyType,
  getCorrectiveActionStatus,
  isAuditing,
  isItemHidden,
} from "./itemChecks";
export { getResultValueByType } from "./resultValue";
export {
  CONDITIONAL_DISPLAY_ITEM,
  CREATE_CORRECTIVE_ACTION_LIST_INSTANCE,
  getRules,
  type ItemRules,
  PROBE_SOUND_ALERTS,
} from "./rules";
export type { RuledItem } from "./types";
