import { useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Button } from "../../components";
import { BarcodeFormat, QRCameraModal } from "../../components/camera";
import { t } from "../../core/translator";
import { useIsOffline } from "../../graphql/client";
import { DeviceMode, selectDeviceConfiguration } from "../../state/auth/deviceAuth";
import { selectStartupError } from "../../state/startup";
import { ConnectionSteps } from "../components/setup/ConnectionSteps";
import { SetupScreen } from "../components/setup/SetupScreen";
import { useOpenStep } from "../components/setup/useOpenStep";

/** Scans a location's QR code, which contains its location code. */
export const ScanCode = () => (
  <ConnectionSteps>
    <Scanner />
  </ConnectionSteps>
);

const Scanner = () => {
  const dispatch = useDispatch();
  const openStep = useOpenStep();
  const isOffline = useIsOffline();
  // After a failure the error is shown first, and the camera only opens again on request.
  const hasFailed = useSelector(selectStartupError) != null;
  const [isScanning, setIsScanning] = useState(!hasFailed);
  const typeCode = () => openStep("REQUIRE_MANUAL_LOCATION_CODE");
  return (
    <SetupScreen
      needsConnection
      title={t("Scan QR code")}
      text={t("Each location has a code for new devices. An admin can show it to you.")}
      onBack={() => openStep("CONNECT_TO_LOCATION")}
      footer={
        <>
          <Button size="large" icon="qrcode-scan" onPress={() => setIsScanning(true)}>
            {t("Scan QR code")}
          </Button>
          <Button asLink onPress={typeCode}>
            {t("Enter the location code")}
          </Button>
        </>
      }
    >
      <QRCameraModal
        visible={isScanning && !isOffline}
        close={() => setIsScanning(false)}
        barcodeFormat={BarcodeFormat.QRCode}
        onCodeScan={({ nativeEvent }) => {
          setIsScanning(false);
          dispatch(selectDeviceConfiguration(DeviceMode.Shared, nativeEvent.Barcode.data.trim()));
        }}
      >
        <QRCameraModal.ButtonFooter
          buttons={[
            { text: t("Cancel"), onPress: () => setIsScanning(false) },
            { text: t("Enter the location code"), onPress: typeCode },
          ]}
        />
      </QRCameraModal>
    </SetupScreen>
  );
};
