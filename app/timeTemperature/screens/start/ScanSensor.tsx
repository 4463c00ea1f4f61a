/*
 * Turns a scanned code into one of the sensors passed in and completes the pop-up with it. A
 * sensor that isn't in the list gives null, while closing the camera goes through cancel, so the
 * caller can tell the two apart.
 */
import type { PopupProps } from "../../../components";
import { type CodeEvent, QRCameraModal } from "../../../components/camera";
import { t } from "../../../core/translator";

interface Props<Sensor> extends PopupProps<{ readonly sensorDevice: Sensor | null }> {
  readonly sensorDevices?: readonly Sensor[];
}

/** Scans the code on a sensor. Completes with null if the location has no such sensor. */
export const ScanSensor = <Sensor extends { readonly userReadableId?: string | null }>({
  sensorDevices,
  cancel,
  complete,
}: Props<Sensor>) => {
  const findSensor = ({ nativeEvent }: Partial<CodeEvent>) => {
    const code = nativeEvent?.Barcode?.data;
    // An event without a code is ignored and the camera stays open.
    if (code == null) return;
    // The comparison below is exact, so only the scanned side is lowercased: "AB12" finds the
    // sensor whose id is "ab12".
    const id = String(code).toLowerCase();
    complete({ sensorDevice: sensorDevices?.find(({ userReadableId }) => userReadableId === id) ?? null });
  };
  return (
    <QRCameraModal visible close={cancel} onCodeScan={findSensor}>
      <QRCameraModal.ButtonFooter buttons={[{ text: t("Cancel"), onPress: cancel }]} />
    </QRCameraModal>
  );
};
