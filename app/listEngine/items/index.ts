/** What screens need to know about an item, such as its value, rules and corrective action. Uses no database. */
export { isListEmpty, isPristine } from "./listProgress";
export { callsForCorrectiveAction } from "./correctiveActionTriggers";
export { isBlockingConditionalDisplayTrigger } from "./conditionalDisplay";
export { type CorrectiveActionPayload, getPayload } from "./correctiveActionPayload";
export {
  checkHasPendingCorrectiveAction,
  checkIsReadOnlyType,
  getCorrectiveActionStatus,
  isAuditing,
  isItemHidden,
  isSettled,
} from "./itemChecks";
export { getRules, type ItemRules, PROBE_SOUND_ALERTS } from "./rules";
export type { RuledItem } from "./types";
