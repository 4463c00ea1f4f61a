import { useEffect, useRef } from "react";
import { Loader } from "../../../components";
import { type CameraRef, QRCameraModal } from "../../../components/camera";
import { confirm } from "../../../components/confirm";
import { t } from "../../../core/translator";
import type { ReadCode } from "../../../platform/camera/types";
import { SUPPORTED_SENSOR_BARCODES } from "../../constants";
import { playScanSound } from "./playScanSound";
import { findSensor, type KnownSensors, readSensorLabel, type ScanPurpose } from "./sensorLabel";

const FORMATS = [...SUPPORTED_SENSOR_BARCODES.BLUETOOTH, ...SUPPORTED_SENSOR_BARCODES.LORAWAN];

export interface ScannedSensor {
  /** As it stands on the label. */
  readonly hardwareId: string;
  readonly isLora: boolean;
}

interface Props {
  readonly purpose: ScanPurpose;
  readonly sensors: KnownSensors;
  readonly onScan: (scanned: ScannedSensor) => void;
  readonly onManualEntry: () => void;
  readonly onCancel: () => void;
  /** Something stands before the camera, which reads nothing meanwhile and begins anew afterwards. */
  readonly isPaused?: boolean;
  readonly isBusy?: boolean;
}

/** Reads the id of a sensor, and says why one cannot be taken. */
export const SensorScanner = ({
  purpose,
  sensors,
  onScan,
  onManualEntry,
  onCancel,
  isBusy = false,
  isPaused = isBusy,
}: Props) => {
  const camera = useRef<CameraRef>(null);
  useEffect(() => {
    if (!isPaused) camera.current?.restart();
  }, [isPaused]);

  const take = async (code: ReadCode) => {
    if (isPaused) return;
    void playScanSound();
    const read = readSensorLabel(code);
    const problem = getProblem(read, sensors, purpose);
    if (read && !problem) return onScan({ hardwareId: read.id, isLora: read.isLora });
    const scansAgain = await confirm({
      ...(problem ?? getRefusal()),
      cancelText: t("Enter ID"),
      confirmText: t("Scan again"),
      isHarmless: true,
    });
    if (scansAgain) camera.current?.restart();
    else onManualEntry();
  };
  return (
    <QRCameraModal
      ref={camera}
      visible
      close={onCancel}
      barcodeFormat={FORMATS}
      hint={t("Scan the QR code or barcode on the sensor")}
      onCodeScan={({ nativeEvent }) => void take(nativeEvent.Barcode)}
    >
      {isBusy && <Loader color="white" />}
      <QRCameraModal.ButtonFooter
        buttons={[
          { text: t("Cancel"), onPress: onCancel },
          { text: t("Manual Entry"), onPress: onManualEntry },
        ]}
      />
    </QRCameraModal>
  );
};

const getRefusal = () => ({
  title: t("This is not the code of a sensor"),
  text: t("Scan the QR code or barcode on the sensor itself, or type its ID."),
});

/** Of Bluetooth sensors the location knows all that its gateways hear. LoRaWAN sensors can come from anywhere. */
const getProblem = (
  read: ReturnType<typeof readSensorLabel>,
  sensors: KnownSensors,
  purpose: ScanPurpose,
) => {
  if (!read || read.isLora) return null;
  const { kind, sensor } = findSensor(read.id, sensors, purpose);
  if (kind === "FREE") return null;
  if (kind === "NOT_FOUND")
    return {
      title: t("Sensor not found"),
      text: t(
        "No gateway here hears the sensor %{id}. Hold it near a gateway that is on, wait a minute and scan again.",
        { id: read.id },
      ),
    };
  return {
    title: t("Sensor already in use"),
    text: t(
      "%{id} is the sensor of “%{name}”. To put another one there, open “%{name}” and choose to replace its sensor.",
      { id: read.id, name: sensor.name ?? "" },
    ),
  };
};
