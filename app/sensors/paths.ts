import { SENSORS_ROOT } from "../router/paths";
import { stringifyQuery } from "../router/queryString";

export const SENSORS_PATH = SENSORS_ROOT;
export const SENSOR_PHOTOS = `${SENSORS_PATH}/photos`;
export const SENSOR_UNIT_TEMPLATES = `${SENSORS_PATH}/unitTemplates`;

export const GUIDES = {
  PRE_INSTALLATION_GUIDE: `${SENSORS_PATH}/guide/preInstallation`,
  /** The sensor's id follows. */
  INSTALLATION_GUIDE: `${SENSORS_PATH}/guide/installation`,
} as const;

export const GATEWAYS = {
  GATEWAY_OPTIONS: `${SENSORS_PATH}/gateway/options`,
  ADD_LORA_GATEWAY: `${SENSORS_PATH}/gateway/add/lora`,
} as const;

/** The list of gateways, and with a query one of them. */
export const HUBS_PATH = `${SENSORS_PATH}/hubs`;

/** Finding, adding and replacing sensors, and the page of one. */
export const SENSOR_ROUTES = {
  ROOT: `${SENSORS_PATH}/setup`,
  DETAILS: `${SENSORS_PATH}/setup/details`,
  ROOT_LOCATION: SENSORS_PATH,
  DASHBOARD: SENSORS_PATH,
} as const;

/** Who is told of alerts. */
export const ADMINS = {
  SELECTION: `${SENSORS_PATH}/admins`,
  CONTACTS: `${SENSORS_PATH}/admins/contacts`,
} as const;

export const getSensorDetailsRoute = (sensorId: string): string =>
  `${SENSOR_ROUTES.DETAILS}?${stringifyQuery({ open: true, sensorZoneInstanceId: sensorId })}`;

/** With "main" as its origin, its way back leads to the dashboard. */
export const getHubDetailsRoute = (hubId: string, hubName: string, timezone: string): string =>
  `${HUBS_PATH}?${stringifyQuery({ origin: "main", details: true, hubId, hubName, timezone })}`;

/** With the kind of unit that was chosen for it, if any. */
export const getAddSensorRoute = (sensorTemplateId?: string): string =>
  `${SENSOR_ROUTES.ROOT}?${stringifyQuery({ barcode: true, sensorTemplateId })}`;

type QueryValues = Readonly<Record<string, string | boolean>>;

/** "true" and "false" are read as such. Everything else stays text, also a gateway's name "12" and an id of digits. */
export const readQuery = (search: string | null | undefined): QueryValues =>
  Object.fromEntries(
    [...new URLSearchParams(search ?? "")].map(([key, text]) => [
      key,
      text === "true" || text === "false" ? text === "true" : text,
    ]),
  );
