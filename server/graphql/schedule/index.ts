/*
 * Gathers the answers for shifts, trades, swaps, pickups, time off, availabilities and settings
 * into one list that can be imported as a whole. Another group of answers joins by being imported
 * here and added to the array.
 */
import type { Answers } from "../context";
import { availabilityExceptionAnswers } from "./availabilityExceptions";
import { availabilityGroupAnswers } from "./availabilityGroups";
import { eventAnswers } from "./events";
import { pickupAnswers } from "./pickups";
import { schedulingSettingsAnswers } from "./settings";
import { shiftAnswers } from "./shifts";
import { swapAnswers } from "./swaps";
import { timeOffAnswers } from "./timeOff";
import { timeOffRequestAnswers } from "./timeOffRequests";
import { tradeAnswers } from "./trades";

export const scheduleAnswers: readonly Answers[] = [
  availabilityExceptionAnswers,
  availabilityGroupAnswers,
  eventAnswers,
  pickupAnswers,
  schedulingSettingsAnswers,
  shiftAnswers,
  swapAnswers,
  timeOffAnswers,
  timeOffRequestAnswers,
  tradeAnswers,
];
