/*
 * Builds the main settings menu from a table of rows. TopLevelMenu takes the configuration from
 * its route, getRows turns it into row descriptions with a flag for visibility, and the component
 * renders those that remain. A row leads either to a page by its path or to a pop-up by its
 * component. The menu also corrects the path when it is shown in place of another page.
 */
import { useEffect } from "react";
import { View } from "react-native";
import { useSelector } from "react-redux";
import { Divider, type IconName, ListItem, type PopupProps, usePromisePortal } from "../../components";
import { Page } from "../../components/Page";
import { NavigationRow } from "../../components/settingsRows";
import { t } from "../../core/translator";
import { LISTS_PATH } from "../../lists/settingsPaths";
import { ROUTES as PRINTER_ROUTES } from "../../printers/routes";
import { type LazyScreen, lazyScreen, type RouteEntry, useHistory, useLocation } from "../../router";
import { SETTINGS_ROOT } from "../../router/paths";
import { selectIsPersonalOrEmployeeDevice } from "../../state/auth/deviceAuth";
import {
  ABOUT_PATH,
  FEEDBACK_PATH,
  GENERAL_PATH,
  LOCATIONS_PATH,
  NOTIFICATIONS_PATH,
  QRCODE_PATH,
  SCHEDULING_PATH,
  TIMECLOCK_PATH,
} from "../paths";

/** Which rows the menu shows. */
export interface MenuConfig {
  readonly showNotificationLights: boolean;
  readonly showScheduling: boolean;
  readonly showTimeClock: boolean;
  readonly showLists: boolean;
  readonly showLabels: boolean;
  readonly showQrCode: boolean;
  /** True where the device has the whole menu: everywhere but on employees' own devices. */
  readonly hiddenForSchedulingMode: boolean;
}

/**
 * Loads the code of the pop-up separately from the menu. The module has a named export, while
 * lazyScreen is given an object with a default one, hence the mapping.
 */
const NotificationLights = lazyScreen(async () => ({
  default: (await import("../../sensors/components/NotificationLights")).NotificationLights,
}));

/**
 * Describes a row without rendering it, so that getRows stays a plain table.
 */
interface MenuRow {
  readonly icon: IconName;
  readonly title: string;
  readonly details: string;
  /**
   * Left out means shown. Only an explicit false hides the row.
   */
  readonly isShown?: boolean;
  /** Path of a page, or a pop-up. */
  readonly target: string | LazyScreen<PopupProps>;
}

/**
 * The order here is the order on the screen. Rows that need the full menu combine it with their
 * own flag. Where hiddenForSchedulingMode is false, About, General and Notifications remain, plus
 * Lists if showLists is true; Printers, Locations and the rest disappear whatever their own flags
 * say. The titles and details are translated on each call, so they follow the language at the time
 * of rendering. isOwnDevice changes only the text for Locations, because such a device cannot add
 * one.
 */
const getRows = (
  {
    showNotificationLights,
    showScheduling,
    showTimeClock,
    showLists,
    showQrCode,
    hiddenForSchedulingMode: hasFullMenu,
  }: MenuConfig,
  isOwnDevice: boolean,
): readonly MenuRow[] => [
  {
    target: ABOUT_PATH,
    icon: "tablet",
    title: t("About"),
    details: t("This device, its synchronization, updates and reset"),
  },
  {
    target: GENERAL_PATH,
    icon: "tune-variant",
    title: t("General"),
    details: hasFullMenu
      ? t("Language, screen, printing and help from support")
      : t("Language, screen and help from support"),
  },
  {
    target: NOTIFICATIONS_PATH,
    icon: "bell-outline",
    title: t("Notifications"),
    details: t("How you hear of your shifts"),
  },
  {
    target: TIMECLOCK_PATH,
    icon: "clock-outline",
    title: t("Time clock"),
    details: t("Whether people clock in here, and with what"),
    isShown: hasFullMenu && showTimeClock,
  },
  {
    target: LISTS_PATH,
    icon: "clipboard-check-outline",
    title: t("Lists"),
    details: t("When lists appear, and how you hear of them"),
    isShown: showLists,
  },
  {
    target: SCHEDULING_PATH,
    icon: "calendar",
    title: t("Scheduling"),
    details: t("Whether this device shows the schedule"),
    isShown: hasFullMenu && showScheduling,
  },
  {
    target: LOCATIONS_PATH,
    icon: "store",
    title: t("Locations"),
    details: isOwnDevice
      ? t("Open or remove a location of this device")
      : t("Open, add or remove a location of this device"),
    isShown: hasFullMenu,
  },
  {
    target: PRINTER_ROUTES.ROOT,
    icon: "printer-pos",
    title: t("Printers"),
    details: t("Add a printer, or change how labels come out"),
    isShown: hasFullMenu,
  },
  {
    target: NotificationLights,
    icon: "alarm-light",
    title: t("Notification Lights"),
    details: t("Lights that show how urgent the alerts of your sensors are"),
    isShown: hasFullMenu && showNotificationLights,
  },
  {
    target: QRCODE_PATH,
    icon: "qrcode",
    title: t("QR code"),
    details: t("Connects another device to this location"),
    isShown: hasFullMenu && showQrCode,
  },
  {
    target: FEEDBACK_PATH,
    icon: "comment-quote-outline",
    title: t("Feedback"),
    details: t("Tells the makers of Kevra what you think"),
    isShown: hasFullMenu,
  },
];

export const TopLevelMenu = ({
  route,
}: {
  readonly route: RouteEntry & { readonly config?: MenuConfig };
}) => {
  const history = useHistory();
  const { showPortal } = usePromisePortal();
  const { pathname } = useLocation();
  const isOwnDevice = useSelector(selectIsPersonalOrEmployeeDevice);
  // The menu is also shown for a page that this person may not see. Then the path must change too, or the page would
  // open as soon as somebody signs in who may.
  const isPageGone = pathname !== SETTINGS_ROOT;
  // After goUp the path is the settings root, isPageGone turns false and the effect has nothing
  // more to do. Navigation changes the router's state, so it has to happen in an effect and not
  // during rendering.
  useEffect(() => {
    if (isPageGone) history.goUp(SETTINGS_ROOT);
  }, [history, isPageGone]);
  // A route without a configuration gives an empty menu with just the title. Among the rows, the
  // type of target tells the two kinds apart: a string becomes a navigation row, anything else is
  // opened as a pop-up. The title is also the React key, so two visible rows must not share one,
  // in any language.
  const rows = route.config ? getRows(route.config, isOwnDevice) : [];
  return (
    <Page title={t("Settings")}>
      {rows
        .filter(({ isShown }) => isShown !== false)
        .map(({ target, icon, title, details }) => (
          <View key={title}>
            {typeof target === "string" ? (
              <NavigationRow route={target} icon={icon} title={title} details={details} />
            ) : (
              <ListItem title={title} description={details} left={icon} onPress={() => showPortal(target)} />
            )}
            <Divider />
          </View>
        ))}
    </Page>
  );
};
