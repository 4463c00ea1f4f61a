import {
  Announcement,
  AnnouncementConfirmation,
  AnnouncementHasGroup,
  AnnouncementOption,
  AnnouncementQuestion,
  AnnouncementsGroups,
} from "./announcements";
import {
  Company,
  CompanyGlobalSettings,
  CompanyModule,
  ContentGroup,
  ExternalLinks,
  GeoLocation,
  InvoiceItemTypeCategory,
  InvoiceItemTypeCategoryHasCompany,
  Location,
} from "./company";
import { DirtyEvent, FeatureToggle, LastSyncedTimes, Migration, SharedConstant, SyncUpOrder } from "./core";
import type { Entity } from "./declare";
import { Device, MobileAppCommand, Peripheral, PhysicalDevice } from "./devices";
import { File } from "./files";
import {
  InformationCategory,
  InformationFile,
  InformationSubcategory,
  InformationSubcategoryHasGroup,
  SupportArticle,
} from "./information";
import {
  ItemFlag,
  ItemTemplateAutoCompleteCondition,
  ItemTemplateFlagCondition,
  ItemTemplateFlagConditionHasItemFlag,
  ItemTemplateFlagConditionSet,
} from "./itemFlags";
import {
  ItemAssignment,
  ItemAudit,
  ItemAuditHasPeripheral,
  ItemAuditValue,
  ItemResult,
  ItemResultHasItemFlag,
  ItemResultHasPeripheral,
  ItemResultSubListInstance,
  ItemResultValue,
} from "./itemResults";
import {
  AdHocItemTemplate,
  ItemOption,
  ItemOptionSet,
  ItemScore,
  ItemTemplate,
  ItemTemplateConditionalDisplay,
  ItemTemplateHasFilter,
  ItemTemplateHasLabel,
  ItemTemplateSavedValue,
} from "./itemTemplates";
import { DateCodeOnHand, DateCodeUsesPrepList, PrepList, PrepListFormula } from "./labelPrep";
import {
  DateCode,
  DateCodeBackground,
  DateCodeBatch,
  DateCodeBatchHasDateCode,
  DateCodeCategory,
  DateCodeCategoryHasGroup,
  DateCodeHasCategory,
  DateCodeLabel,
  DateCodeOverride,
  DateCodeTemplate,
  LabelOption,
  LabelOptionSet,
  LabelPrintData,
} from "./labels";
import {
  ListFolder,
  ListInstance,
  ListInstanceCorrectiveAction,
  ListPermission,
  ListTemplate,
  ListTemplateEdge,
  ListTemplateHasItemAttribute,
  ListTemplateHasItemTemplate,
} from "./lists";
import { LocalizationSet, LocalizationText } from "./localisation";
import { Note, NoteAction, NoteReader } from "./notes";
import {
  Notification,
  NotificationHasGroup,
  NotificationHasMethod,
  NotificationHasPerson,
  NotificationHasType,
} from "./notifications";
import {
  Email,
  Group,
  GroupLocationSettings,
  MobileCarrier,
  Person,
  PersonHasFile,
  PersonHasGroup,
  PersonNote,
  Phone,
} from "./people";
import { DeviceHasPrinter, LabelMedia, Printer } from "./printers";
import { Product, ProductHasWorkflow, ProductVariable, Unit } from "./products";
import { Rule, RuleAction, RuleHasEntity } from "./rules";
import {
  ScheduleAvailability,
  ScheduleAvailabilityOccurrence,
  ScheduleEvent,
  ScheduleShift,
  ScheduleShiftActivity,
  Station,
} from "./scheduling";
import {
  Scenario,
  ScenarioCondition,
  ScenarioEvent,
  Sensor,
  SensorHub,
  SensorZone,
  SensorZoneInstance,
  SensorZoneInstanceReading,
} from "./sensors";
import { ClockPunch, ClockPunchFlag, ClockPunchHasFlag, OvertimeLevel, ShiftActivity } from "./timeclock";
import {
  Workflow,
  WorkflowInstance,
  WorkflowState,
  WorkflowStateCondition,
  WorkflowStateInstance,
  WorkflowStateInstanceHasCondition,
} from "./workflows";
import {
  AssetInstance,
  AssetInstanceProperty,
  WorkOrderInstance,
  WorkOrderInstanceHasPropertyAttribute,
  WorkOrderInstanceProperty,
} from "./workOrders";

export type { Column, Entity, RowOf } from "./declare";
export * from "./announcements";
export * from "./company";
export * from "./core";
export * from "./devices";
export * from "./files";
export * from "./information";
export * from "./itemFlags";
export * from "./itemResults";
export * from "./itemTemplates";
export * from "./labelPrep";
export * from "./labels";
export * from "./lists";
export * from "./localisation";
export * from "./notes";
export * from "./notifications";
export * from "./people";
export * from "./printers";
export * from "./products";
export * from "./rules";
export * from "./scheduling";
export * from "./sensors";
export * from "./timeclock";
export * from "./workOrders";
export * from "./workflows";

/** All tables of a location database, by entity name. Synchronisation walks them in this order. */
export const entities = {
  AdHocItemTemplate,
  Announcement,
  AnnouncementConfirmation,
  AnnouncementHasGroup,
  AnnouncementOption,
  AnnouncementQuestion,
  AnnouncementsGroups,
  AssetInstance,
  AssetInstanceProperty,
  ClockPunch,
  ClockPunchFlag,
  ClockPunchHasFlag,
  Company,
  CompanyGlobalSettings,
  CompanyModule,
  ContentGroup,
  DateCode,
  DateCodeBackground,
  DateCodeBatch,
  DateCodeBatchHasDateCode,
  DateCodeCategory,
  DateCodeCategoryHasGroup,
  DateCodeHasCategory,
  DateCodeLabel,
  DateCodeOnHand,
  DateCodeOverride,
  DateCodeTemplate,
  DateCodeUsesPrepList,
  Device,
  DeviceHasPrinter,
  DirtyEvent,
  Email,
  ExternalLinks,
  FeatureToggle,
  File,
  GeoLocation,
  Group,
  GroupLocationSettings,
  InformationCategory,
  InformationFile,
  InformationSubcategory,
  InformationSubcategoryHasGroup,
  InvoiceItemTypeCategory,
  InvoiceItemTypeCategoryHasCompany,
  ItemAssignment,
  ItemAudit,
  ItemAuditHasPeripheral,
  ItemAuditValue,
  ItemFlag,
  ItemOption,
  ItemOptionSet,
  ItemResult,
  ItemResultHasItemFlag,
  ItemResultHasPeripheral,
  ItemResultSubListInstance,
  ItemResultValue,
  ItemScore,
  ItemTemplate,
  ItemTemplateAutoCompleteCondition,
  ItemTemplateConditionalDisplay,
  ItemTemplateFlagCondition,
  ItemTemplateFlagConditionHasItemFlag,
  ItemTemplateFlagConditionSet,
  ItemTemplateHasFilter,
  ItemTemplateHasLabel,
  ItemTemplateSavedValue,
  LabelMedia,
  LabelOption,
  LabelOptionSet,
  LabelPrintData,
  LastSyncedTimes,
  ListFolder,
  ListInstance,
  ListInstanceCorrectiveAction,
  ListPermission,
  ListTemplate,
  ListTemplateEdge,
  ListTemplateHasItemAttribute,
  ListTemplateHasItemTemplate,
  LocalizationSet,
  LocalizationText,
  Location,
  Migration,
  MobileAppCommand,
  MobileCarrier,
  Note,
  NoteAction,
  NoteReader,
  Notification,
  NotificationHasGroup,
  NotificationHasMethod,
  NotificationHasPerson,
  NotificationHasType,
  OvertimeLevel,
  Peripheral,
  Person,
  PersonHasFile,
  PersonHasGroup,
  PersonNote,
  Phone,
  PhysicalDevice,
  PrepList,
  PrepListFormula,
  Printer,
  Product,
  ProductHasWorkflow,
  ProductVariable,
  Rule,
  RuleAction,
  RuleHasEntity,
  Scenario,
  ScenarioCondition,
  ScenarioEvent,
  ScheduleAvailability,
  ScheduleAvailabilityOccurrence,
  ScheduleEvent,
  ScheduleShift,
  ScheduleShiftActivity,
  Sensor,
  SensorHub,
  SensorZone,
  SensorZoneInstance,
  SensorZoneInstanceReading,
  SharedConstant,
  ShiftActivity,
  Station,
  SupportArticle,
  SyncUpOrder,
  Unit,
  Workflow,
  WorkflowInstance,
  WorkflowState,
  WorkflowStateCondition,
  WorkflowStateInstance,
  WorkflowStateInstanceHasCondition,
  WorkOrderInstance,
  WorkOrderInstanceProperty,
  WorkOrderInstanceHasPropertyAttribute,
};
export type EntityName = keyof typeof entities;

const byName = new Map<string, Entity>(
  Object.values<Entity>(entities).flatMap((entity) => [
    [entity.tableName, entity],
    [entity.name, entity],
  ]),
);

/** The tables whose changed rows the server gets. */
export const tablesGoingUp: readonly string[] = Object.values<Entity>(entities)
  .filter(({ syncUp }) => syncUp)
  .map(({ tableName }) => tableName);

/** Finds a table by its entity's name or by its own: servers say "Person_Has_File", the code "PersonHasFile". */
export const findEntity = (name: string): Entity | undefined => byName.get(name);
