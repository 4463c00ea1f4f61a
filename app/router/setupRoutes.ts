/** The screens that connect a device to its location. */
export const SETUP_ROUTES = {
  REQUIRE_CREDENTIALS: "/setup/credentials",
  CONNECT_TO_LOCATION: "/setup/connect",
  CHOOSE_OR_ADD_LOCATION: "/setup/locations",
  CHOOSE_LOCATION_AUTH_CODE: "/setup/choose-location",
  REQUIRE_QR_CODE: "/setup/scan",
  QR_CODE_INVALID: "/setup/invalid-code",
  REQUIRE_MANUAL_LOCATION_CODE: "/setup/location-code",
  INITIAL_DOWNLOAD: "/setup/download",
  INITIAL_SYNC: "/setup/sync",
  STARTUP_FAILED: "/setup/failed",
  DEVICE_DELETED: "/setup/device-deleted",
  INTRODUCTION: "/setup/introduction",
  NO_LOCATIONS: "/setup/no-locations",
  DEAUTHENTICATED: "/setup/deauthenticated",
  FORGOT_PASSWORD: "/setup/forgot-password",
  FORGOT_PASSWORD_CONFIRMATION: "/setup/password-sent",
} as const;
