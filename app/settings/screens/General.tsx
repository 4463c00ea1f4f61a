/*
 * Collects the device-wide preferences: language, volume, screen, start page, hints and, where
 * labels are in use, printing. General works out once whether this person may change the
 * restricted rows and passes the result down, also to PrintingSwitches. Each switch names its
 * preference by a pair of group and key, and PreferenceSwitch does the rest, so no values are held
 * here.
 */
import { useSelector } from "react-redux";
import { AdminNotice } from "../../auth/components/AdminNotice";
import { Page } from "../../components/Page";
import { t } from "../../core/translator";
import { device } from "../../platform/device";
import { SETTINGS_ROOT } from "../../router/paths";
import { selectIsPersonalOrEmployeeDevice } from "../../state/auth/deviceAuth";
import { selectIsDeviceAdmin } from "../../state/auth/personAuth";
import { selectShouldShowLabels } from "../../state/settings/selectors";
import { DeviceLanguage } from "../components/DeviceLanguage";
import { PreferenceSwitch } from "../components/PreferenceSwitch";
import { SliderVolumeController } from "../components/SliderVolumeController";
import { SupportActions } from "../components/SupportActions";

/**
 * Settings of the whole device. On a shared device only admins may change how it works for everybody; on a personal one
 * its owner may.
 */
const General = () => {
  const isDeviceAdmin = useSelector(selectIsDeviceAdmin);
  const isOwnDevice = useSelector(selectIsPersonalOrEmployeeDevice);
  const canPrint = useSelector(selectShouldShowLabels);
  // Either reason is enough to unlock the rows. An admin on a shared device gives false, and so
  // does anybody on a personal or employee device; only a non-admin on a shared device gives true.
  // Language, volume, the screen switch and the support actions do not get this value, so they
  // stand above the notice, which speaks of the rows below it. On an own device the notice is left
  // out, because nothing is locked there.
  const isDisabled = !isDeviceAdmin && !isOwnDevice;
  return (
    <Page title={t("General")} parent={SETTINGS_ROOT}>
      <DeviceLanguage />
      <SliderVolumeController />
      <PreferenceSwitch
        preference={["general", "keepAwake"]}
        title={t("Keep the screen on")}
        details={t("The screen does not go dark while Kevra is open.")}
      />
      <SupportActions />
      {!isOwnDevice && <AdminNotice isForRowsBelow />}
      <PreferenceSwitch
        preference={["general", "listsAreHome"]}
        title={t("Start with the lists")}
        details={t("Kevra opens with the lists, not with the home screen.")}
        isDisabled={isDisabled}
      />
      <PreferenceSwitch
        preference={["general", "showInAppNotifications"]}
        title={t("Hints in the app")}
        details={t("Tells of new versions, a wrong time zone and missing synchronization.")}
        isDisabled={isDisabled}
      />
      {canPrint && <PrintingSwitches isDisabled={isDisabled} />}
    </Page>
  );
};

/**
 * Shown only where labels are in use. The Wi-Fi switch exists on iOS alone; the others appear on
 * each platform. It takes isDisabled from General, so that the printing rows follow the same rule
 * as the rows above them.
 */
const PrintingSwitches = ({ isDisabled }: { readonly isDisabled: boolean }) => (
  <>
    <PreferenceSwitch
      preference={["printers", "bluetoothLowEnergy"]}
      title={t("Print over Bluetooth Low Energy")}
      details={t("Switch it off where printers answer slowly or not at all that way.")}
      isDisabled={isDisabled}
    />
    {device.info.platform === "ios" && (
      <PreferenceSwitch
        preference={["printers", "iosWifiConnect"]}
        title={t("Keep to Wi-Fi for printers")}
        details={t("Looks for printers in the Wi-Fi network, also where it has no internet.")}
        isDisabled={isDisabled}
      />
    )}
    <PreferenceSwitch
      preference={["printers", "retries"]}
      title={t("Try again when a printer does not answer")}
      isDisabled={isDisabled}
    />
    <PreferenceSwitch
      preference={["printers", "concurrent"]}
      title={t("Print while looking for printers")}
      details={t("Labels come sooner, but some devices find fewer printers.")}
      isDisabled={isDisabled}
    />
  </>
);

export default General;
