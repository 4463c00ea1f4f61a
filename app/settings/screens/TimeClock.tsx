/*
 * Gathers the switches for the time clock on this device: the clock itself, announcements, sound,
 * photos and face detection. Only the first gets its value from a selector here; the others name
 * just their preference and leave the value to PreferenceSwitch. Face detection is nested in the
 * photos switch as its toggleOnContent, since it is about those photos.
 */
import { useSelector } from "react-redux";
import { AdminNotice } from "../../auth/components/AdminNotice";
import { Page } from "../../components/Page";
import { t } from "../../core/translator";
import { SETTINGS_ROOT } from "../../router/paths";
import { selectIsDeviceAdmin } from "../../state/auth/personAuth";
import { selectTimeclockEnabled } from "../../state/settings/selectors";
import { PreferenceSwitch } from "../components/PreferenceSwitch";

const TimeClock = () => {
  // Admin rights alone decide here, and the kind of device plays no part. The nested face
  // detection switch needs the value as well, because it is a separate PreferenceSwitch and does
  // not get it from the one around it.
  const isDisabled = !useSelector(selectIsDeviceAdmin);
  return (
    <Page title={t("Time clock")} parent={SETTINGS_ROOT}>
      <AdminNotice isForRowsBelow />
      <PreferenceSwitch
        preference={["advanced", "timeclockOn"]}
        title={t("Time clock on this device")}
        details={t("People clock in and out here.")}
        value={useSelector(selectTimeclockEnabled)}
        isDisabled={isDisabled}
      />
      <PreferenceSwitch
        preference={["advanced", "announcementsOn"]}
        title={t("Announcements")}
        details={t("Whoever clocks in reads what is new first.")}
        isDisabled={isDisabled}
      />
      <PreferenceSwitch
        preference={["advanced", "clockPunchSoundOn"]}
        title={t("Sound")}
        details={t("Is heard when somebody has clocked in or out.")}
        isDisabled={isDisabled}
      />
      <PreferenceSwitch
        preference={["advanced", "clockPicturesOn"]}
        title={t("Photos")}
        details={t("The camera takes a photo of whoever clocks in or out.")}
        isDisabled={isDisabled}
        toggleOnContent={
          <PreferenceSwitch
            preference={["advanced", "faceDetectionOn"]}
            title={t("Face detection")}
            details={t("Only a photo with a face in it counts, where the device can find faces.")}
            isDisabled={isDisabled}
          />
        }
      />
    </Page>
  );
};

export default TimeClock;
