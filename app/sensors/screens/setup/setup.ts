import type { readQuery } from "../../paths";

/** What somebody sees and has entered in the set-up of sensors. */
export interface Setup {
  readonly page: "ADD" | "REPLACE" | "DETAILS";
  /** The global id of the sensor on screen, which may get new hardware. */
  readonly sensorId: string;
  /** Somebody is changing the sensor's name. */
  readonly isEditing: boolean;
  /** The name for a new sensor. Null until somebody types one. */
  readonly name: string | null;
  /** The id that was scanned or typed, for the new sensor or the one that replaces another. */
  readonly hardwareId: string;
  readonly isLora: boolean;
  /** The kind of unit that the new sensor goes into. */
  readonly sensorTemplateId: string | null;
}

const getPage = ({
  barcode,
  add,
  replace,
  open,
}: ReturnType<typeof readQuery>): Setup["page"] | undefined => {
  if (barcode === true || add === true) return "ADD";
  if (replace === true) return "REPLACE";
  return open === true ? "DETAILS" : undefined;
};

/** Whether something was entered that isn't saved yet. */
export const hasBegun = ({ name, hardwareId }: Setup): boolean => name !== null || hardwareId !== "";

/** Null when the address names no page. */
export const readStart = (query: ReturnType<typeof readQuery>): Setup | null => {
  const page = getPage(query);
  return page
    ? {
        page,
        sensorId: String(query.sensorZoneInstanceId ?? ""),
        isEditing: query.edit === true,
        name: null,
        hardwareId: String(query.barcodeSensorId ?? ""),
        isLora: query.isLora === true,
        sensorTemplateId: query.sensorTemplateId === undefined ? null : String(query.sensorTemplateId),
      }
    : null;
};
