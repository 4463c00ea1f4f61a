/*
 * Opens the camera for a DataMatrix code and hands what it reads to the form for the new light.
 */
import { type PopupProps, usePromisePortal } from "../../../../components";
import { BarcodeFormat, QRCameraModal } from "../../../../components/camera";
import { t } from "../../../../core/translator";
import { VisualAlertDeviceForm } from "./VisualAlertDeviceForm";

/** Reads the code on a new notification light, and then asks for its name. */
export const VisualAlertDeviceScanner = ({ open, cancel }: PopupProps) => {
  const { showPortal } = usePromisePortal();
  return (
    <QRCameraModal
      visible={open}
      close={cancel}
      barcodeFormat={BarcodeFormat.DataMatrix}
      onCodeScan={({ nativeEvent: { Barcode: code } }) => {
        // A scan event without a code is ignored, and the camera stays open.
        if (!code) return;
        // Closes the camera before the form opens, so the two are not stacked. The code is passed
        // on exactly as read.
        cancel();
        showPortal(VisualAlertDeviceForm, { devEUI: code.data });
      }}
    >
      <QRCameraModal.ButtonFooter buttons={[{ text: t("Cancel"), onPress: cancel }]} />
    </QRCameraModal>
  );
};
