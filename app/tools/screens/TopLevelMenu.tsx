/*
 * Draws the menu of tools as rows that each lead to a route. Two rows are there for everyone, and
 * the others depend on the platform, on the scale found in the store or on whether the device
 * admin flag is set. The conditions are read anew in each render, so a row comes and goes with the
 * state it depends on.
 */
import { useSelector } from "react-redux";
import { Page } from "../../components/Page";
import { NavigationRow } from "../../components/settingsRows";
import { t } from "../../core/translator";
import { device } from "../../platform/device";
import { serial } from "../../platform/serial";
import { selectUsbScaleDevice } from "../../scale/scaleDevice";
import { selectIsDeviceAdmin } from "../../state/auth/personAuth";
import {
  CALCULATOR_PATH,
  NETWORK_TEST_PATH,
  QR_CODES_PATH,
  TEMPERATURE_PATH,
  WEATHER_PATH,
  WEIGHT_SCALE_PATH,
} from "../paths";

export const TopLevelMenu = () => {
  const isDeviceAdmin = useSelector(selectIsDeviceAdmin);
  // A scale already in the store is enough for the Weight Scale row, even where the platform is
  // not Android and serial.choose is missing.
  const hasScale = useSelector(selectUsbScaleDevice) !== undefined;
  const { platform } = device.info;
  return (
    <Page title={t("Tools")}>
      <NavigationRow icon="thermometer" title={t("Temperature Probe")} route={TEMPERATURE_PATH} />
      {/* Android tablets have a calculator of their own. */}
      {platform !== "android" && (
        <NavigationRow icon="calculator" title={t("Calculator")} route={CALCULATOR_PATH} />
      )}
      {isDeviceAdmin && <NavigationRow icon="qrcode" title={t("Print QR Codes")} route={QR_CODES_PATH} />}
      {/* iOS devices and some browsers have no serial port for a scale. */}
      {(platform === "android" || serial.choose || hasScale) && (
        <NavigationRow icon="scale" title={t("Weight Scale")} route={WEIGHT_SCALE_PATH} />
      )}
      {platform !== "android" && (
        <NavigationRow icon="weather-cloudy" title={t("Weather")} route={WEATHER_PATH} />
      )}
      <NavigationRow icon="lan-connect" title={t("Printer Network Test")} route={NETWORK_TEST_PATH} />
    </Page>
  );
};
