import { type ComponentType, createElement } from "react";
import { useLocation } from "../../router";
import { SETUP_ROUTES } from "../../router/setupRoutes";
import { Configuration } from "./Configuration";
import { ConnectToLocation } from "./ConnectToLocation";
import { Deauthenticated, DeviceDeactivated, OwnerLeft } from "./DeviceDeactivated";
import { InitialDownload, InitialSync } from "./Download";
import { EmailPasswordForm } from "./EmailPasswordForm";
import { ForgotPassword, ForgotPasswordConfirmation } from "./ForgotPassword";
import { Intro } from "./Intro";
import { LocationCode } from "./LocationCode";
import { NoLocations } from "./NoLocations";
import { ScanCode } from "./ScanCode";
import { SetupError } from "./SetupError";
import { WelcomeBack } from "./WelcomeBack";

const SCREENS = {
  INTRODUCTION: Intro,
  CHOOSE_OR_ADD_LOCATION: WelcomeBack,
  REQUIRE_CREDENTIALS: EmailPasswordForm,
  FORGOT_PASSWORD: ForgotPassword,
  FORGOT_PASSWORD_CONFIRMATION: ForgotPasswordConfirmation,
  CHOOSE_LOCATION_AUTH_CODE: Configuration,
  NO_LOCATIONS: NoLocations,
  CONNECT_TO_LOCATION: ConnectToLocation,
  REQUIRE_QR_CODE: ScanCode,
  REQUIRE_MANUAL_LOCATION_CODE: LocationCode,
  // The same screen, so that a refused code is still in its field.
  QR_CODE_INVALID: LocationCode,
  INITIAL_DOWNLOAD: InitialDownload,
  INITIAL_SYNC: InitialSync,
  STARTUP_FAILED: SetupError,
  DEVICE_DELETED: DeviceDeactivated,
  OWNER_LEFT: OwnerLeft,
  DEAUTHENTICATED: Deauthenticated,
} as const satisfies Record<keyof typeof SETUP_ROUTES, ComponentType>;

const screens = new Map<string, ComponentType>(
  Object.entries(SETUP_ROUTES).map(([key, path]) => [path, SCREENS[key as keyof typeof SETUP_ROUTES]]),
);

/** The screens before a device can be used, also shown when the start-up fails. */
const Setup = () => createElement(screens.get(useLocation().pathname) ?? Intro);

export default Setup;
