/*
 * Ties the paths of the sensor screens to their components, in separate lists for the guides, the
 * pages and the dashboard. The guides and pages are wrapped in lazyScreen and fetched by dynamic
 * import, while the dashboard is imported directly and loads together with this module. Keeping
 * the lists apart lets the code that mounts them treat each one differently, as the guides need.
 */
import { lazyScreen, type RouteEntry } from "../../router";
import {
  ADMINS,
  GATEWAYS,
  GUIDES,
  HUBS_PATH,
  SENSOR_PHOTOS,
  SENSOR_ROUTES,
  SENSOR_UNIT_TEMPLATES,
  SENSORS_PATH,
} from "../paths";
import { SensorsMainContainer } from "./dashboard/SensorsMainContainer";

/**
 * The screen modules export their component by name, while the loader has to give an object with a
 * default, as for React.lazy. That is why each loader awaits the module and wraps the named
 * export.
 */
const HubSetup = lazyScreen(async () => ({
  default: (await import("./gateways/HubSetup")).HubSetup,
}));
/**
 * The path in an import like this has to stay a literal, since the bundler reads it at build time
 * to find the module.
 */
const GatewayOptions = lazyScreen(async () => ({
  default: (await import("./gateways/GatewayOptions")).GatewayOptions,
}));
const AddLoraGatewayContainer = lazyScreen(async () => ({
  default: (await import("./gateways/AddLoraGatewayContainer")).AddLoraGatewayContainer,
}));
const SensorSetup = lazyScreen(async () => ({
  default: (await import("./setup/SensorSetup")).SensorSetup,
}));
const ContactVerificationContainer = lazyScreen(async () => ({
  default: (await import("./admins/ContactVerificationContainer")).ContactVerificationContainer,
}));
const AdminSelection = lazyScreen(async () => ({
  default: (await import("./admins/AdminSelection")).AdminSelection,
}));
const PreInstallationGuide = lazyScreen(async () => ({
  default: (await import("./guides/PreInstallationGuide")).PreInstallationGuide,
}));
const InstallationGuide = lazyScreen(async () => ({
  default: (await import("./guides/InstallationGuide")).InstallationGuide,
}));
const SensorPhotos = lazyScreen(async () => ({
  default: (await import("./unitTemplates/SensorPhotos")).SensorPhotos,
}));
const SensorTemplatesContainer = lazyScreen(async () => ({
  default: (await import("./unitTemplates/SensorTemplatesContainer")).SensorTemplatesContainer,
}));

/** They stay open while their reader stands on a ladder, signed out or not. */
export const guideRoutes: readonly RouteEntry[] = [
  { path: GUIDES.PRE_INSTALLATION_GUIDE, component: PreInstallationGuide },
  { path: `${GUIDES.INSTALLATION_GUIDE}/:sensorZoneInstanceId`, component: InstallationGuide },
];

/** The pages behind the dashboard. */
export const pageRoutes: readonly RouteEntry[] = [
  { path: HUBS_PATH, component: HubSetup },
  { path: GATEWAYS.GATEWAY_OPTIONS, component: GatewayOptions },
  { path: GATEWAYS.ADD_LORA_GATEWAY, component: AddLoraGatewayContainer },
  { path: SENSOR_ROUTES.ROOT, component: SensorSetup },
  { path: ADMINS.CONTACTS, component: ContactVerificationContainer },
  { path: ADMINS.SELECTION, component: AdminSelection },
  { path: SENSOR_PHOTOS, component: SensorPhotos },
  { path: SENSOR_UNIT_TEMPLATES, component: SensorTemplatesContainer },
];

/**
 * This screen isn't lazy, so it can render without a further load. It is still a list, so that it
 * has the same shape as the other two.
 */
export const dashboardRoutes: readonly RouteEntry[] = [
  { path: SENSORS_PATH, component: SensorsMainContainer },
];
