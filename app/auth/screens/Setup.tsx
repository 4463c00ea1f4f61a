import { type ComponentType, createElement } from "react";
import { useLocation } from "../../shell/router";
import { SETUP_ROUTES } from "../state/actions";
import { Configuration } from "./Configuration";
import { DeviceDeactivated } from "./DeviceDeactivated";
import { InitialDownload, InitialSync } from "./Download";
import { EmailPasswordForm } from "./EmailPasswordForm";
import { ForgotPassword, ForgotPasswordConfirmation } from "./ForgotPassword";
import { Intro } from "./Intro";
import { LocationCode } from "./LocationCode";
import { NoLocations } from "./NoLocations";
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
  // There is no scanner yet, so every way to a code leads to typing it.
  CONNECT_TO_LOCATION: LocationCode,
  REQUIRE_QR_CODE: LocationCode,
  REQUIRE_MANUAL_LOCATION_CODE: LocationCode,
  QR_CODE_INVALID: LocationCode,
  INITIAL_DOWNLOAD: InitialDownload,
  INITIAL_SYNC: InitialSync,
  STARTUP_FAILED: SetupError,
  DEVICE_DELETED: DeviceDeactivated,
  // To the person it is the same: the server does not know this device any more.
  DEAUTHENTICATED: DeviceDeactivated,
} as const satisfies Record<keyof typeof SETUP_ROUTES, ComponentType>;

const screens = new Map<string, ComponentType>(
  Object.entries(SETUP_ROUTES).map(([key, path]) => [path, SCREENS[key as keyof typeof SETUP_ROUTES]]),
);

/**
 * Everything before the device can be used, and whenever start-up cannot go on. Two routes with one screen share it,
 * so that a refused code is still in its field.
 */
const Setup = () => createElement(screens.get(useLocation().pathname) ?? Intro);

export default Setup;
