import type { PopupProps } from "../../../components";
import { QRCameraModal } from "../../../components/camera";
import { t } from "../../../core/translator";
import { SUPPORTED_SENSOR_BARCODES } from "../../constants";
import { readGatewayLabel } from "./gatewayLabel";

/** Reads the id on the label of a LoRaWAN gateway. Completes with an empty text when there is none on it. */
export const GatewayScanner = ({ cancel, complete }: PopupProps<string>) => (
  <QRCameraModal
    visible
    close={cancel}
    barcodeFormat={SUPPORTED_SENSOR_BARCODES.LORAWAN}
    hint={t("Scan the QR code or barcode on the gateway")}
    onCodeScan={({ nativeEvent }) => complete(readGatewayLabel(nativeEvent.Barcode.data))}
  >
    <QRCameraModal.ButtonFooter buttons={[{ text: t("Cancel"), onPress: cancel }]} />
  </QRCameraModal>
);
