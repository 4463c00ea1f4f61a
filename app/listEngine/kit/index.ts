import {
  checkAllScoresArePopulated,
  checkIfTypeSupportsScoring,
  generateDefaultScores,
  getDefaultScoresByType,
  ITEM_TYPES,
} from "../itemTypes";
/** Small tools that the screens of lists share. */
import * as color from "./color";
import { RANGE_TYPE, REPEAT_TYPE } from "./correctiveAction";
import { filter, getKey, matchSearch, sort, sortAndFilter } from "./search";
import * as string from "./text";

export const array = { filter, sort, sortAndFilter };
export const object = { getKey, matchSearch };
export const scoring = { checkAllScoresArePopulated, generateDefaultScores, getDefaultScoresByType };
export const correctiveAction = { REPEAT_TYPE, RANGE_TYPE };
export { checkIfTypeSupportsScoring, color, ITEM_TYPES, string };
export { calculateMonths, calculateWeeks } from "../../core/time/calendar";
export { Maskers } from "./maskers";
export * from "./modes";
export { Validators } from "./validators";
