/**
 * What the application and its servers agree on. The local server imports this module too, so it rests on
 * nothing else of the application.
 */

declare const __SERVER_URL__: string | undefined;

export const localAuthPort = 4300;
export const localGraphQLPort = 4300;
export const localSocketSyncPort = 4300;
/** A server on the device itself. */
export const localDomain = `http://localhost:${localAuthPort}`;

/** A build may name its server; otherwise a browser asks the one that served the page. */
const serverUrl = (): string => {
  if (typeof __SERVER_URL__ === "string" && __SERVER_URL__ !== "") return __SERVER_URL__;
  return typeof document === "undefined" ? localDomain : "";
};

// Servers. A location may name a domain of its own; these hold when it doesn't.
export const domain = serverUrl();
export const graphQLAuthDomain = domain;
export const graphQLApiDomain = domain;
export const socketSyncDomain = domain;

declare const __WEB_URL__: string | undefined;

/** The local server has two names, and so a second origin. */
const otherLocalUrl = (): string => {
  if (typeof location === "undefined") return localDomain;
  const name = location.hostname === "localhost" ? "127.0.0.1" : "localhost";
  return `${location.protocol}//${name}${location.port && `:${location.port}`}`;
};

/**
 * The web application, whatever server the device uses. Its pages are handed secrets, so it never shares an origin with this
 * one. A deployment names its own.
 */
export const webApplicationDomain =
  typeof __WEB_URL__ === "string" && __WEB_URL__ !== "" ? __WEB_URL__ : otherLocalUrl();

export const regionDomain = "https://eu.kevra.example";

export const stageDomain = "https://stage.kevra.example";
export const stageAuthDomain = "https://auth.stage.kevra.example";
export const stageGraphQLApiDomain = "https://graphql.stage.kevra.example";
export const stageSocketSyncDomain = "https://sync.stage.kevra.example";

// Paths, each appended to a domain.
export const deviceStatus = "/api/deviceStatus";
export const getAuthCodes = "/api/authCodes";
export const generateFileUploadCreds = "/api/file/newUpload";
export const getUploadInfo = "/api/file/upload";
export const getDownloadURL = "/api/file/download";
export const webHealthCheck = "/health";
/** Followed by "/" and an id of APP_ID: the version that the platform's store has. */
export const storeVersion = "/api/storeVersion";
/** Names in a header the newest version for devices that have no store. */
export const appVersion = "/api/appVersion";
export const logService = "/api/logs";
/** Followed by "/" and a name: pages to read, such as help. */
export const webPages = "/pages";
/** A page of the web application. */
export const consumerDashboard = "/consumerDashboard";
export const feedbackForm = "/api/feedback/formResponse";
export const graphQLDeviceAuth = "/v1/device";
export const graphQLUserAuth = "/v1/user";
export const userGrants = "/v1/grants";
export const refreshToken = "/v1/refresh";
export const graphQLApiPath = "/graphql";
/** Averages of what a sensor has measured. */
export const sensorReadings = "/rest/v1/SensorReading/query";
/** Gives a new gateway the token with which it signs in. */
export const sensorHubs = "/rest/v1/SensorHub";

/** Where the log goes, and who may bring it. A deployment names its own. */
export const liveUrl = domain + logService;
declare const __PUSH_KEY__: string | undefined;
/**
 * The public key of the server that sends messages to browsers. A deployment that has one names it; without it browsers get
 * none.
 */
export const PUSH_KEY = typeof __PUSH_KEY__ === "string" ? __PUSH_KEY__ : "";
declare const __LOG_USER__: string | undefined;
declare const __LOG_PASSWORD__: string | undefined;
export const VESK_CREDENTIALS = {
  username: typeof __LOG_USER__ === "string" ? __LOG_USER__ : "kevra-devices",
  password: typeof __LOG_PASSWORD__ === "string" ? __LOG_PASSWORD__ : "local-logs-only",
} as const;

declare const __NOAA_URL__: string | undefined;
declare const __OPEN_WEATHER_URL__: string | undefined;
declare const __OPEN_WEATHER_KEY__: string | undefined;
declare const __OPEN_WEATHER_NAME__: string | undefined;
/** Who tells the weather, in the United States and elsewhere. A deployment names them, and has a key for the second. */
export const noaaUrl = typeof __NOAA_URL__ === "string" ? __NOAA_URL__ : `${domain}/noaa`;
export const openWeatherUrl =
  typeof __OPEN_WEATHER_URL__ === "string" ? __OPEN_WEATHER_URL__ : `${domain}/openWeather`;
export const OPEN_WEATHER_KEY = typeof __OPEN_WEATHER_KEY__ === "string" ? __OPEN_WEATHER_KEY__ : "";
/** The name of the second service, which the screen thanks. */
export const OPEN_WEATHER_NAME =
  typeof __OPEN_WEATHER_NAME__ === "string" ? __OPEN_WEATHER_NAME__ : "weather.example";

/** Milliseconds. */
export const defaultTimeout = 30_000;
export const uploadDownloadTimeout = 300_000;

// How the application names itself to the servers.
export const APP_VERSION = "0.2.0";
export const APP_TYPE = "kevra";
export const API_APP_ID = "kevra-operations";
export const API_IDS = { "web.production": "kevra-web" } as const;
export const APP_ID = { ANDROID: "app.kevra.operations", IOS: "app.kevra.operations" } as const;

// `statusCode` in the body of an answer. 470 is taken: it says that this version of the application is too old.
export const AUTH_CODE_ACCEPTED = 1001;
export const INVALID_AUTH_CODE = 1002;
export const DEVICE_WAITING_FOR_APPROVAL = 1003;
export const DEVICE_APPROVED = 1004;
export const DEVICE_CONFIRMED = 1005;
export const DEVICE_DELETED_STATUS_CODE = 1006;
/** The same as `DEVICE_DELETED_STATUS_CODE`, in the answers of synchronisation. */
export const DEVICE_DELETED = 1007;
export const UNSUPPORTED_APP_VERSION = 470;

export const HTTP_SUCCESS = 200;
export const HTTP_CREATED = 201;
export const HTTP_PARTIAL_SUCCESS = 207;
export const HTTP_UNAUTHORIZED = 401;
export const HTTP_FORBIDDEN = 403;
export const HTTP_TOO_LARGE = 413;

/** Why the server did not take an answer: its list had been submitted without it. */
export const ANSWER_TOO_LATE = "ANSWER_TOO_LATE";
/** Why an answer is lost: its list, or one above it, had been deleted. */
export const ANSWER_TO_DELETED = "ANSWER_TO_DELETED";

/** Stored in `File.type`. */
export const FILE_TYPES = {
  INFORMATION: 1,
  EMPLOYEE_PHOTO: 2,
  ITEM_RESULT: 3,
  NOTE_ATTACHMENT: 4,
  LOGO: 5,
  TESTIMONIALS: 6,
  CLOCK_PUNCH_PHOTO: 7,
  SUPPORT_INFORMATION: 8,
  IOS_IPA: 9,
  MOBILE_DEPLOY: 10,
  DATE_CODE_IMAGE: 11,
  LABEL_BACKGROUND_IMAGE: 12,
  LABEL_IMAGE: 13,
  LABEL_ITEM_IMAGE: 14,
} as const;

/** Whether the device deletes its copy some days after the upload. It is downloaded again when somebody looks at the file. */
export const LEAVES_DEVICE: Readonly<Record<keyof typeof FILE_TYPES, boolean>> = {
  INFORMATION: false,
  EMPLOYEE_PHOTO: false,
  ITEM_RESULT: true,
  NOTE_ATTACHMENT: true,
  LOGO: false,
  TESTIMONIALS: false,
  /** Deleted right after the upload, because of `File.deleteAfterUpload`. */
  CLOCK_PUNCH_PHOTO: false,
  SUPPORT_INFORMATION: false,
  IOS_IPA: false,
  MOBILE_DEPLOY: false,
  DATE_CODE_IMAGE: false,
  LABEL_BACKGROUND_IMAGE: false,
  LABEL_IMAGE: false,
  LABEL_ITEM_IMAGE: false,
};

/** Endings as they are stored, without a dot. */
export const SUPPORTED_IMAGE_EXTENSIONS: readonly string[] = ["gif", "jpg", "jpeg", "png"];
export const SUPPORTED_VIDEO_EXTENSIONS: readonly string[] = ["mov", "mp4"];

export const NETWORK_STATUS = {
  WIFI: "wifi",
  CELLULAR: "cellular",
  NONE: "none",
  UNKNOWN: "unknown",
} as const;
export type NetworkStatus = (typeof NETWORK_STATUS)[keyof typeof NETWORK_STATUS];

export const DEFAULT_PIN_LENGTH = 4;

/** How far ahead of a punch its shift may lie. */
export const SIX_HOUR_SECONDS = 21_600;
/** What the time clock confirms. The first two are punches. */
export const SUCCESS_MODAL_TYPES = { CLOCK_IN: 0, CLOCK_OUT: 1, BREAK_IN: 2, BREAK_OUT: 3 } as const;

/** The key of a demonstration device, which works without any server. */
export const MOCK_DEVICE_KEY = "eledRnsdtaYkp";
