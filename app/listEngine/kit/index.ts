// Small tools for forms, searches, colours and reports: nothing here knows a list.

import { RANGE_TYPE, REPEAT_TYPE } from "../items/correctiveActionVariables";
import {
  checkAllScoresArePopulated,
  checkIfTypeSupportsScoring,
  generateDefaultScores,
  getDefaultScoresByType,
  ITEM_TYPES,
} from "../itemTypes";
import * as color from "./color";
import { filter, getKey, matchSearch, sort, sortAndFilter } from "./search";
import * as string from "./text";

/**
 * These are the bare functions of search.ts, and none of them uses "this", so callers may
 * destructure them from the group.
 */
export const array = { filter, sort, sortAndFilter };
export const object = { getKey, matchSearch };
export const scoring = { checkAllScoresArePopulated, generateDefaultScores, getDefaultScoresByType };
export const correctiveAction = { REPEAT_TYPE, RANGE_TYPE };
/**
 * Both color and string are whole module namespaces: an export added or renamed in color.ts or
 * text.ts changes what callers see here too.
 */
export { checkIfTypeSupportsScoring, color, ITEM_TYPES, string };
export { calculateMonths, calculateWeeks } from "../../core/time/calendar";
export { Maskers } from "./maskers";
export * from "./modes";
export { isSame, now } from "./time";
export { Validators } from "./validators";
