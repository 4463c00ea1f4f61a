import type { readQuery } from "../../paths";

/** Where somebody is in the set-up of sensors. */
export interface Setup {
  readonly page: "ADD" | "REPLACE" | "DETAILS";
  /** The global id of the sensor that is looked at, or gets other hardware. */
  readonly sensorId: string;
  /** Its name is being changed. */
  readonly isEditing: boolean;
  /** What a new sensor is called. Null until somebody says so. */
  readonly name: string | null;
  /** Scanned or typed for the sensor that is added or replaced. */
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

/** Somebody has entered what is not saved yet. */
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
