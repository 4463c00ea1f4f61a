import { enumOf } from "../../core/records/enumOf";
import { isItemHidden } from "../items/itemChecks";
import { ITEM_TYPES } from "../itemTypes";
import { getAttachedSensorDevice, type SensorItem } from "./readings";
import { isTemperatureUnit, PROBE_MEASUREMENT_UNIT_TYPES } from "./units";

/** The ways to enter a measured value. */
export const MEASUREMENT_CONTROL = { MANUAL: "manual", PROBE: "probe", SENSOR: "sensor" } as const;
export type MeasurementSource = (typeof MEASUREMENT_CONTROL)[keyof typeof MEASUREMENT_CONTROL];
const { MANUAL, PROBE, SENSOR } = MEASUREMENT_CONTROL;

/** How a value was taken, as the log names it. */
export const temperatureMeasurementSources = enumOf("MEASUREMENT", "SENSOR", "NUMPAD");
/** Whether a template allows or demands a probe. */
const probeRequiredEnums = enumOf("NOT_ALLOWED", "REQUIRED", "OPTIONAL");

interface MeasuredTemplate {
  readonly type?: string | null;
  readonly unit?: string | null;
  readonly manualEntryEnabled?: boolean | null;
  readonly probeEnabled?: boolean | null;
  readonly requireProbe?: string | null;
  readonly sensorEnabled?: boolean | null;
}

/** The fields of an item result that takes a measured value or a number. */
export interface MeasuredItem extends SensorItem {
  readonly resultDouble?: number | null;
  /** The device that measured the present value. */
  readonly peripheral?: { readonly type?: string | null } | null;
  readonly itemTemplate?: (MeasuredTemplate & SensorItem["itemTemplate"]) | null;
}

export const allowsProbe = ({ requireProbe, probeEnabled }: MeasuredTemplate): boolean =>
  requireProbe !== probeRequiredEnums.NOT_ALLOWED || Boolean(probeEnabled);

/** The sources that an item allows, the default first. Empty when only an administrator may enter a value. */
export function getAllowedMeasurementControl(itemResult: MeasuredItem): readonly MeasurementSource[] {
  const { itemTemplate } = itemResult;
  if (!itemTemplate) return [];
  const { unit, sensorEnabled, manualEntryEnabled } = itemTemplate;
  const isAllowed = {
    [SENSOR]: isTemperatureUnit(unit) && sensorEnabled && getAttachedSensorDevice(itemResult),
    [PROBE]: PROBE_MEASUREMENT_UNIT_TYPES.includes(unit ?? "") && allowsProbe(itemTemplate),
    [MANUAL]: manualEntryEnabled,
  };
  return [SENSOR, PROBE, MANUAL].filter((source) => isAllowed[source]);
}

const SOURCES: Readonly<Record<string, MeasurementSource>> = { SENSOR, TEMPERATURE_PROBE: PROBE };

/** Whether only an administrator may type in the value. */
export const isMeasuredOnly = ({ itemTemplate }: MeasuredItem): boolean =>
  itemTemplate != null && itemTemplate.type !== ITEM_TYPES.NUMBER && !itemTemplate.manualEntryEnabled;

/** The source of the recorded value. Without a value, the item's default source. */
export const getMeasurementControlTypeByLastRecorded = (itemResult: MeasuredItem): MeasurementSource =>
  itemResult.resultDouble == null
    ? (getAllowedMeasurementControl(itemResult)[0] ?? MANUAL)
    : (SOURCES[itemResult.peripheral?.type ?? ""] ?? MANUAL);

interface WindowItem extends MeasuredItem {
  readonly id: string;
  readonly isDisplayed?: boolean | null;
  /** The item is submitted, and usually hidden. */
  readonly isSwept?: boolean | null;
}

interface WindowConfig<Item> {
  readonly itemResults: readonly (Item | null | undefined)[];
  readonly currentMeasurementItemId: string | null | undefined;
  /** Ids of items to skip. */
  readonly ignoredItems: readonly string[];
  /** Takes only items that this source can record. */
  readonly type: MeasurementSource;
  /** Administrators may type in values that others have to measure. */
  readonly isDeviceAdmin?: boolean;
}

const canRecord = (item: MeasuredItem, { type, isDeviceAdmin = false }: WindowConfig<unknown>): boolean => {
  const isNumber = item.itemTemplate?.type === ITEM_TYPES.NUMBER;
  if (!isNumber && item.itemTemplate?.type !== ITEM_TYPES.MEASUREMENT) return false;
  if (type === MANUAL) return isDeviceAdmin || !isMeasuredOnly(item);
  return !isNumber && getAllowedMeasurementControl(item).includes(type);
};

/** An item with those before and after it that are measured in the same way. */
export function getMeasurementItemSlidingWindow<Item extends WindowItem>(
  config: WindowConfig<Item>,
): {
  readonly previousItem?: Item;
  readonly currentItem?: Item;
  readonly nextItem?: Item;
} {
  const { currentMeasurementItemId: currentId, ignoredItems } = config;
  const items = config.itemResults
    .filter((item) => item != null)
    .filter(
      (item) =>
        item.id === currentId ||
        (!ignoredItems.includes(item.id) && !isItemHidden(item) && !item.isSwept && canRecord(item, config)),
    );
  const at = items.findIndex(({ id }) => id === currentId);
  if (at < 0) return {};
  return { previousItem: items[at - 1], currentItem: items[at], nextItem: items[at + 1] };
}
