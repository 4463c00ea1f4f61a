/*
 * Builds the table of settings pages for this device from the feature toggles and two flags. The
 * table is first written out in full, with a condition on the pages that not every device has, and
 * then filtered. The menu is the last route and carries a `config` that says which rows it shows.
 */
import { LISTS_PATH } from "../lists/settingsPaths";
import { listsSettingsRoutes } from "../lists/settingsRoutes";
import { ROUTES as PRINTER_ROUTES } from "../printers/routes";
import { lazyScreen, type RouteEntry } from "../router";
import { SETTINGS_ROOT } from "../router/paths";
import { type FeatureToggles, isFeatureEnabled } from "../state/featureToggles";
import { RoutesContainer } from "./components/RoutesContainer";
import {
  ABOUT_PATH,
  FEEDBACK_PATH,
  GENERAL_PATH,
  LOCATIONS_PATH,
  NOTIFICATIONS_PATH,
  PRINTER_SETTINGS_PATH,
  QRCODE_PATH,
  SCHEDULING_NOTIFICATIONS_PATH,
  SCHEDULING_PATH,
  TIMECLOCK_PATH,
} from "./paths";
import { type MenuConfig, TopLevelMenu } from "./screens/TopLevelMenu";

/**
 * Each `import()` stands in a function, so loading this module doesn't by itself load the screens.
 */
const About = lazyScreen(() => import("./screens/About"));
const Feedback = lazyScreen(() => import("./screens/Feedback"));
const General = lazyScreen(() => import("./screens/General"));
const Locations = lazyScreen(() => import("./screens/Locations"));
const Notifications = lazyScreen(() => import("./screens/Notifications"));
const PrinterPortal = lazyScreen(() => import("../printers/screens/PrinterPortal"));
const PrinterPortalTrigger = lazyScreen(() => import("./screens/PrinterPortalTrigger"));
const QrCodeContainer = lazyScreen(() => import("./screens/QrCodeContainer"));
const Scheduling = lazyScreen(() => import("./screens/Scheduling"));
const SchedulingNotifications = lazyScreen(() => import("./screens/SchedulingNotifications"));
const TimeClock = lazyScreen(() => import("./screens/TimeClock"));

/**
 * Nested pages, rendered by `RoutesContainer` under the notifications path. Keep the more specific
 * page before the general one, since order decides between routes that both match.
 */
const notificationRoutes: readonly RouteEntry[] = [
  { path: SCHEDULING_NOTIFICATIONS_PATH, component: SchedulingNotifications },
  { path: NOTIFICATIONS_PATH, component: Notifications },
];

interface SettingsRoute extends RouteEntry {
  /** If false, this device does not have the page. */
  readonly isEnabled?: boolean;
  /** Rows of the menu. Only the menu's own route has it. */
  readonly config?: MenuConfig;
}

/**
 * Gives a function, not a boolean: the toggles are passed in later, on each call of
 * `getSettingsRoutes`, so a changed toggle takes effect without loading the module again.
 */
const hasCloudDevices = isFeatureEnabled("MOBILE_HIDE_CLOUD_DEVICES", "MOBILE_HIDE_CLOUD_DEVICES_OVERRIDE");

/** Pages of the settings on this device. The first route that matches is shown, so the menu comes last. */
export const getSettingsRoutes = (
  featureToggles: FeatureToggles,
  showQrCode: boolean,
  fullMenu = true,
): readonly SettingsRoute[] => {
  // The row for notification lights needs three things at once: `showQrCode`, the
  // `TIME_TEMPERATURE` toggle and cloud devices. If `showQrCode` is false, the toggles make no
  // difference.
  const config: MenuConfig = {
    showNotificationLights:
      showQrCode && Boolean(featureToggles.TIME_TEMPERATURE) && hasCloudDevices({ featureToggles }),
    showScheduling: true,
    showTimeClock: true,
    showLists: true,
    showLabels: true,
    showQrCode,
    hiddenForSchedulingMode: fullMenu,
  };
  // A route without `isEnabled` exists on every device. Put new pages above the menu's route,
  // which has to stay last.
  const routes: readonly SettingsRoute[] = [
    { path: ABOUT_PATH, component: About },
    { path: GENERAL_PATH, component: General },
    { path: NOTIFICATIONS_PATH, component: RoutesContainer, routes: notificationRoutes },
    { path: TIMECLOCK_PATH, component: TimeClock, isEnabled: fullMenu },
    { path: LISTS_PATH, component: RoutesContainer, routes: listsSettingsRoutes },
    { path: PRINTER_ROUTES.ROOT, component: PrinterPortal, isEnabled: fullMenu },
    { path: SCHEDULING_PATH, component: Scheduling, isEnabled: fullMenu },
    { path: QRCODE_PATH, component: QrCodeContainer, isEnabled: fullMenu && showQrCode },
    { path: FEEDBACK_PATH, component: Feedback, isEnabled: fullMenu },
    { path: LOCATIONS_PATH, component: Locations, isEnabled: fullMenu },
    { path: PRINTER_SETTINGS_PATH, component: PrinterPortalTrigger },
    { path: SETTINGS_ROOT, component: TopLevelMenu, config },
  ];
  // Compares with false, because a missing `isEnabled` means that the page exists. Of the 12
  // routes, 6 remain if `fullMenu` is false; with `fullMenu` true and `showQrCode` false only the
  // QR code page is dropped, which leaves 11.
  return routes.filter(({ isEnabled }) => isEnabled !== false);
};
