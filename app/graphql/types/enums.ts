import { ItemTypeEnum } from "../../database/entities/itemTemplates";
import { SensorReadingTypeEnum } from "../../database/entities/sensors";

/**
 * What the database stores for each name of an enumeration. Resolvers and SQL work with the stored values, screens
 * and operations with the names. An enumeration that is missing here stores its names.
 */
export const enums = {
  ItemTypeEnum,
  PeripheralTypeEnum: { LABEL_PRINTER: 1, GENERAL_PRINTER: 2, TEMPERATURE_PROBE: 3, SENSOR: 4 },
  AlertLevelEnum: { ALERT: 1, WARNING: 2 },
  ScenarioFieldFlagEnum: {
    CONDITION_ACTIVE: 1,
    CONDITION_READING_TYPE: 2,
    SCENARIO_ACTIVE: 1,
    SCENARIO_NAME: 2,
    SCENARIO_ADD_NEW_DEVICES: 4,
    SCENARIO_DEVICES: 8,
    NOTIFICATION_ACTIVE: 1,
  },
  MonthEnum: {
    JANUARY: 0,
    FEBRUARY: 1,
    MARCH: 2,
    APRIL: 3,
    MAY: 4,
    JUNE: 5,
    JULY: 6,
    AUGUST: 7,
    SEPTEMBER: 8,
    OCTOBER: 9,
    NOVEMBER: 10,
    DECEMBER: 11,
  },
  NATypeEnum: { NA: 0, OUT_OF_ORDER: 1 },
  FlagTypeEnum: { RESOLVED: 0, FLAGGED: 1, NONE: "none" },
  ReadStatusEnum: { READ: "read", UNREAD: "unread", BOTH: "both" },
  NotificationMethodEnum: { SMS: 1, EMAIL: 2, PUSH: 4 },
  NotificationTriggerEnum: {
    LIST_OVERDUE: 1,
    OUT_OF_RANGE_ITEMS: 2,
    LIST_COMPLETED: 3,
    LIST_DISPLAYED: 16,
    LIST_BEFORE_DUE: 17,
  },
  PrinterStatusEnum: {
    READY: "ready",
    PRINTER_PAUSED: "paused",
    PAPER_OUT: "paperOut",
    PRINTER_LID_OPEN: "lidOpen",
    CONNECTION_ERROR: "connectionError",
    REBOOTING: "rebooting",
    UPDATING_FIRMWARE: "updatingFirmware",
    UNKNOWN: "unknown",
  },
  TimeUnitEnum: { MINUTES: 1, HOURS: 2, DAYS: 3 },
  CompletionEnum: { COMPLETION: 0 },
  ProbeRequirementEnum: { NOT_ALLOWED: 0, REQUIRED: 1, OPTIONAL: 2 },
  FlagConditionStatusEnum: { GOOD: 1, CAUTION: 2, BAD: 3 },
  RuleActionType: {
    CREATE_CORRECTIVE_ACTION_LIST_INSTANCE: 0,
    CONDITIONAL_DISPLAY_ITEM: 1,
    PROBE_SOUND_ALERTS: 2,
  },
  RuleEntityTypeEnum: { ITEM_TEMPLATE: 0 },
  AvailabilityTypeEnum: { UNAVAILABLE: 0, PREFERRED: 1, TIMEOFF: 2, AVAILABLE: 3 },
  ScheduleSlotTypeEnum: { SHIFT: 0, UNAVAILABLE: 1, PREFERRED: 2, TIMEOFF: 3 },
  SensorReadingTypeEnum,
  OwnerLevelEnum: { COMPANY: 0, LOCATION: 1, CONTENT_GROUP: 2 },
  ShiftActivityTypeEnum: { BREAK: 0 },
  SimulationSensitivityEnum: { NONE: 0, CORE: 1, SURFACE: 2 },
  SimulationTypeEnum: { NONE: 0, FREEZER: 1, FRIDGE: 2 },
  LocationOrderEnum: { NAME: "name" },
  SensorDeviceTypeEnum: { BLUETOOTH: 1, LORAWAN: 2 },
  ReportOrderByEnum: {
    title: "title",
    completePercent: "completePercent",
    onTimePercent: "onTimePercent",
    latePercent: "latePercent",
    outstandingPercent: "outstandingPercent",
    incompletePercent: "incompletePercent",
  },
  AssignmentActionEnum: { PERMANENT: "permanent", TEMPORARY: "temporary", REMOVE: "remove" },
} as const satisfies Readonly<Record<string, Readonly<Record<string, string | number>>>>;

/** The stored value of an enumeration's name, which resolvers get for it. */
export type StoredValue<Enum extends string, Name extends string> = Enum extends keyof typeof enums
  ? Name extends keyof (typeof enums)[Enum]
    ? (typeof enums)[Enum][Name]
    : never
  : Name;
