/*
 * Decides which options the menu of an item offers. Each rule is a pure function that looks at the
 * same situation and returns its options, or falsy values in their place. getAvailableOptions runs
 * the rules in order, flattens their results and filters out what is falsy. The rules don't see
 * each other's results, so a condition that several share, such as isSwept, is checked in each of
 * them.
 */
import { enumOf } from "../../../core/records/enumOf";
import { getRules } from "../../../listEngine/items";
import { ITEM_TYPES } from "../../../listEngine/itemTypes";
import type { ItemResultRecord } from "../records/itemResultRecord";
import type { ListInstanceRecord } from "../records/listInstanceRecord";

export const OPTIONS = enumOf(
  "TAKE_PHOTO",
  "UPLOAD_PHOTO",
  "LOGBOOK_ENTRY",
  "RECORD_ALL",
  "CLEAR",
  "NA",
  "OUT_OF_ORDER",
  "CONNECT_SENSOR",
  "ASSIGN_TO",
  "ASSIGN_TO_PREVIOUS_ASSIGNEE",
  "MANUAL_OVERRIDE",
);
export type MenuOptionKey = keyof typeof OPTIONS;

/** What decides which options an item has. Items that can't be answered have no menu. */
export interface MenuSituation {
  readonly itemResult: Pick<
    ItemResultRecord,
    | "id"
    | "completionTimestamp"
    | "correctiveActions"
    | "isMarkedNA"
    | "isSwept"
    | "itemAssignment"
    | "itemTemplate"
    | "resultDouble"
  >;
  readonly listInstance: Pick<ListInstanceRecord, "assignedPerson" | "sourceItemResult">;
  readonly isMultiPhotoEnabled: boolean;
  /** A sensor measures the item. */
  readonly isMeasuredBySensor: boolean;
  readonly isSensorAdmin: boolean;
  readonly isDeviceAdmin: boolean;
  readonly hasManageAccess: boolean;
  readonly hasPreviousAssignee: boolean;
  /**
   * When undefined, an assigned item counts as somebody else's, unless the person has manage
   * access.
   */
  readonly authedPersonId: string | undefined;
}

/**
 * The falsy members let a rule write "condition && option" without a branch.
 */
type Rule = (situation: MenuSituation) => readonly (MenuOptionKey | false | null | undefined)[];

const getPhotoOptions: Rule = ({ isMultiPhotoEnabled, itemResult: { isSwept, itemTemplate } }) =>
  !isMultiPhotoEnabled || isSwept
    ? []
    : [
        itemTemplate?.type === ITEM_TYPES.PHOTO && OPTIONS.TAKE_PHOTO,
        itemTemplate?.allowGalleryImage && OPTIONS.UPLOAD_PHOTO,
      ];

const getRecordAllOption: Rule = ({ isMeasuredBySensor }) => [isMeasuredBySensor && OPTIONS.RECORD_ALL];

/** An assigned item is cleared, or marked as not applicable, only by its person and by managers. */
const isForOthers = ({ itemResult, authedPersonId, hasManageAccess }: MenuSituation): boolean => {
  const assignee = itemResult.itemAssignment?.assignedPerson;
  // An item without an assignee is for everybody. One assigned to "other" is for others when "me"
  // looks at it, but not when "me" has manage access.
  return Boolean(assignee) && assignee?.id !== authedPersonId && !hasManageAccess;
};

const getClearOption: Rule = (situation) => {
  const { itemResult, listInstance } = situation;
  const { completionTimestamp, isMarkedNA, isSwept, itemTemplate } = itemResult;
  // If the item that this list came from is marked as not applicable, there is nothing to clear in
  // the list.
  if (listInstance.sourceItemResult?.isMarkedNA || isSwept) return [];
  // A value that the system fills in is not cleared by hand, but an N/A mark on such an item still
  // can be.
  if (itemTemplate?.isAutoComplete && !isMarkedNA) return [];
  const isOpen = !completionTimestamp && !isMarkedNA;
  // Applies to open items alone: once the item is completed or marked N/A, CLEAR is offered again
  // despite the required action.
  if (isOpen && getRules(itemResult).createCorrectiveActionListInstance?.isRequired) return [];
  return [!isForOthers(situation) && OPTIONS.CLEAR];
};

const getNAorOutOfOrderOption: Rule = (situation) => {
  const { isSwept, isMarkedNA, resultDouble, itemTemplate } = situation.itemResult;
  // A required item can't be skipped, and one that is already marked gets CLEAR instead of a
  // second mark.
  if (isSwept || isMarkedNA || !itemTemplate || itemTemplate.isRequired) return [];
  // Compares with null, so that a system value of 0 counts as filled in.
  if (itemTemplate.isAutoComplete && resultDouble != null) return [];
  if (isForOthers(situation)) return [];
  // naType holds one value, so at most one of the two remains, and none for any other value.
  return [
    itemTemplate.naType === "NA" && OPTIONS.NA,
    itemTemplate.naType === "OUT_OF_ORDER" && OPTIONS.OUT_OF_ORDER,
  ];
};

/**
 * Offered while the template has no zone yet. Boolean() keeps an empty unit from ending up in the
 * result as a string.
 */
const getConnectSensorOption: Rule = ({ isSensorAdmin, itemResult: { isSwept, itemTemplate } }) => [
  itemTemplate?.type === ITEM_TYPES.MEASUREMENT &&
    itemTemplate.sensorEnabled &&
    !itemTemplate.sensorZone &&
    Boolean(itemTemplate.unit) &&
    isSensorAdmin &&
    !isSwept &&
    OPTIONS.CONNECT_SENSOR,
];

/**
 * Assigning single items makes sense for a manager while the item is open and the list as a whole
 * has no assignee.
 */
const getAssignmentOptions: Rule = ({ itemResult, listInstance, hasManageAccess, hasPreviousAssignee }) =>
  itemResult.completionTimestamp || listInstance.assignedPerson || !hasManageAccess
    ? []
    : [OPTIONS.ASSIGN_TO, hasPreviousAssignee && OPTIONS.ASSIGN_TO_PREVIOUS_ASSIGNEE];

/** Lets an administrator type in a value that others have to measure with a probe or sensor. */
const getManualOverrideOption: Rule = ({ isDeviceAdmin, itemResult: { isSwept, itemTemplate } }) => [
  isDeviceAdmin &&
    itemTemplate?.type === ITEM_TYPES.MEASUREMENT &&
    !itemTemplate.manualEntryEnabled &&
    !isSwept &&
    OPTIONS.MANUAL_OVERRIDE,
];

/**
 * The order here is the order on screen, and the tests compare it. The logbook entry has no
 * condition, so the menu is never empty.
 */
const rules: readonly Rule[] = [
  getPhotoOptions,
  () => [OPTIONS.LOGBOOK_ENTRY],
  getRecordAllOption,
  getClearOption,
  getNAorOutOfOrderOption,
  getConnectSensorOption,
  getAssignmentOptions,
  getManualOverrideOption,
];

/** The options of an item, in the order of the menu. */
export const getAvailableOptions = (situation: MenuSituation): readonly MenuOptionKey[] =>
  rules.flatMap((rule) => rule(situation)).filter((option): option is MenuOptionKey => Boolean(option));
