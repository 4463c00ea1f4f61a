import { SENSORS_ROOT } from "../router/paths";
import { stringifyQuery } from "../router/queryString";

export const SENSORS_PATH = SENSORS_ROOT;
export const SENSOR_PHOTOS = `${SENSORS_PATH}/photos`;
export const SENSOR_UNIT_TEMPLATES = `${SENSORS_PATH}/unitTemplates`;

export const GUIDES = {
  PRE_INSTALLATION_GUIDE: `${SENSORS_PATH}/guide/preInstallation`,
  /** Followed by the sensor's id. */
  INSTALLATION_GUIDE: `${SENSORS_PATH}/guide/installation`,
} as const;

export const GATEWAYS = {
  GATEWAY_OPTIONS: `${SENSORS_PATH}/gateway/options`,
  ADD_LORA_GATEWAY: `${SENSORS_PATH}/gateway/add/lora`,
} as const;

/** The list of gateways. A query opens one of them. */
export const HUBS_PATH = `${SENSORS_PATH}/hubs`;

/** Screens to find, add and replace sensors, and the page of a sensor. */
export const SENSOR_ROUTES = {
  ROOT: `${SENSORS_PATH}/setup`,
  DETAILS: `${SENSORS_PATH}/setup/details`,
  ROOT_LOCATION: SENSORS_PATH,
  DASHBOARD: SENSORS_PATH,
} as const;

/** The steps in which people choose who is told of alerts. */
export const ADMINS = {
  SELECTION: `${SENSORS_PATH}/admins`,
  CONTACTS: `${SENSORS_PATH}/admins/contacts`,
} as const;

export const getSensorDetailsRoute = (sensorId: string): string =>
  `${SENSOR_ROUTES.DETAILS}?${stringifyQuery({ open: true, sensorZoneInstanceId: sensorId })}`;

/** "main" as the origin makes the way back lead to the dashboard. */
export const getHubDetailsRoute = (hubId: string, hubName: string, timezone: string): string =>
  `${HUBS_PATH}?${stringifyQuery({ origin: "main", details: true, hubId, hubName, timezone })}`;

/** Takes the kind of unit along, if one was chosen. */
export const getAddSensorRoute = (sensorTemplateId?: string): string =>
  `${SENSOR_ROUTES.ROOT}?${stringifyQuery({ barcode: true, sensorTemplateId })}`;

type QueryValues = Readonly<Record<string, string | boolean>>;

/** Reads "true" and "false" as booleans. Everything else stays text, even a gateway's name "12" or an id of digits. */
export const readQuery = (search: string | null | undefined): QueryValues =>
  Object.fromEntries(
    [...new URLSearchParams(search ?? "")].map(([key, text]) => [
      key,
      text === "true" || text === "false" ? text === "true" : text,
    ]),
  );
