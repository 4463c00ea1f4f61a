/*
 * Maps each kind of weather failure to its message. The texts are functions, so they are
 * translated when shown and follow a change of language.
 */
import { t } from "../../core/translator";

const messages = {
  ANDROID_NOT_SUPPORTED: () => t("Weather is currently unavailable on Android devices."),
  LOCATION_UNAVAILABLE: () => t("Location information is unavailable."),
  FAILED_WEATHER_REQUEST: () => t("Unable to retrieve weather data, please try again."),
  INSUFFICIENT_LOCATION_INFO: () =>
    t(
      "Unable to determine location. Please ensure state, postal code and city are correct and have been filled out within your location settings.",
    ),
} as const;
/**
 * Derived from the keys, so a new kind of error can't lack a message.
 */
export type WeatherErrorType = keyof typeof messages;

export const getWeatherMessage = (type: WeatherErrorType): string => messages[type]();
