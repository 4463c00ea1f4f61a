import { useEffect, useRef } from "react";
import { Loader } from "../../../components";
import { type CameraRef, QRCameraModal } from "../../../components/camera";
import { confirm } from "../../../components/confirm";
import { t } from "../../../core/translator";
import type { ReadCode } from "../../../platform/camera/types";
import { SUPPORTED_SENSOR_BARCODES } from "../../constants";
import { playScanSound } from "./playScanSound";
import {
  findSensor,
  type KnownSensors,
  readSensorLabel,
  type ScannedSensor,
  type ScanPurpose,
} from "./sensorLabel";

const FORMATS = [...SUPPORTED_SENSOR_BARCODES.BLUETOOTH, ...SUPPORTED_SENSOR_BARCODES.LORAWAN];

interface Props {
  readonly purpose: ScanPurpose;
  readonly sensors: KnownSensors;
  /** Shown above the words that every scan begins with. */
  readonly title?: string;
  readonly onScan: (scanned: ScannedSensor) => void;
  readonly onManualEntry: () => void;
  readonly onCancel: () => void;
  /** Another window covers the camera, which reads nothing meanwhile. */
  readonly isPaused?: boolean;
  readonly isBusy?: boolean;
}

/** Reads the id of a sensor, and says why a sensor can't be taken. */
export const SensorScanner = ({
  purpose,
  sensors,
  title,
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

  const tell = async (problem: Problem) => {
    const scansAgain = await confirm({
      ...problem,
      cancelText: t("Enter ID"),
      confirmText: t("Scan again"),
      isHarmless: true,
    });
    if (scansAgain) camera.current?.restart();
    else onManualEntry();
  };
  const take = (code: ReadCode) => {
    if (isPaused) return;
    void playScanSound();
    const read = readSensorLabel(code);
    const problem = read ? getProblem(read, sensors, purpose) : getUnreadable();
    if (problem) void tell(problem);
    else if (read) onScan(read);
  };
  return (
    <QRCameraModal
      ref={camera}
      visible
      close={onCancel}
      barcodeFormat={FORMATS}
      hint={[title, t("Scan the QR code or barcode on the sensor")].filter(Boolean).join("\n")}
      onCodeScan={({ nativeEvent }) => take(nativeEvent.Barcode)}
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

interface Problem {
  readonly title: string;
  readonly text: string;
}

const getUnreadable = (): Problem => ({
  title: t("This is not the code of a sensor"),
  text: t("Scan the QR code or barcode on the sensor itself, or type its ID."),
});

const getProblem = (read: ScannedSensor, sensors: KnownSensors, purpose: ScanPurpose): Problem | null => {
  const { kind, sensor } = findSensor(read.hardwareId, sensors, purpose);
  if (kind === "IN_USE")
    return {
      title: t("Sensor already in use"),
      text: t(
        "%{id} is the sensor of “%{name}”. To put another one there, open “%{name}” and choose to replace its sensor.",
        { id: read.hardwareId, name: sensor.name ?? "" },
      ),
    };
  // Gateways hear a Bluetooth sensor before it is added. A LoRaWAN sensor sends only afterwards, so it may be unknown.
  if (kind === "NOT_FOUND" && !read.isLora)
    return {
      title: t("Sensor not found"),
      text: t(
        "No gateway here hears the sensor %{id}. Hold it near a gateway that is on, wait a minute and scan again.",
        { id: read.hardwareId },
      ),
    };
  return null;
};
