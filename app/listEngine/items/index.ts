/** What screens ask about an item: its value, its rules, how far its corrective action has come. Reads no database. */
export { isListEmpty, isPristine } from "./listProgress";
export {
  isItemWillTriggerCorrectiveAction,
  isMeasurementWillTriggerCorrectiveAction,
} from "./correctiveActionTriggers";
export { isBlockingConditionalDisplayTrigger } from "./conditionalDisplay";
export { type CorrectiveActionPayload } from "./correctiveActionPayload";
export {
  checkHasPendingCorrectiveAction,
  checkIsReadOnlyType,
  getCorrectiveActionStatus,
  isAuditing,
  isItemHidden,
} from "./itemChecks";
export { getRules, type ItemRules, PROBE_SOUND_ALERTS } from "./rules";
export type { RuledItem } from "./types";
