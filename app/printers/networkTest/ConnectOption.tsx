/*
 * Leads to the host's address by camera or by typing, and both ways end in a change of route. The
 * scanner opens as a portal over the step; a scanned code goes straight to the test path, and its
 * manual entry goes to the same input page as the second option.
 */
import { usePromisePortal, type PopupProps } from "../../components";
import { BarcodeFormat, QRCameraModal } from "../../components/camera";
import { t } from "../../core/translator";
import { useHistory } from "../../router";
import { ChoiceStep } from "./ChoiceStep";
import { getTestPath, NETWORK_TEST_INPUT_ADDRESS } from "./paths";

/** Asks whether to scan or to type the host's address. */
export const ConnectOption = () => {
  const history = useHistory();
  const { showPortal } = usePromisePortal();
  // Only "scan" opens the camera, so going on without a choice leads to typing.
  return (
    <ChoiceStep
      title={t("Scan or Enter Code")}
      description={t("Scan the QR code found on the Host’s device or manually enter the IP address")}
      options={[
        { value: "scan", label: t("Scan Code") },
        { value: "enter", label: t("Enter IP Address") },
      ]}
      onNext={(way) => (way === "scan" ? showPortal(Scanner) : history.push(NETWORK_TEST_INPUT_ADDRESS))}
    />
  );
};

const Scanner = ({ cancel }: PopupProps) => {
  const history = useHistory();
  // Closes the scanner first, so that it doesn't stay over the next page.
  const goTo = (path: string) => {
    cancel();
    history.push(path);
  };
  return (
    <QRCameraModal
      visible
      close={cancel}
      barcodeFormat={BarcodeFormat.QRCode}
      onCodeScan={({ nativeEvent }) => goTo(getTestPath(nativeEvent.Barcode.data))}
    >
      <QRCameraModal.ButtonFooter
        buttons={[
          { text: t("Cancel"), onPress: cancel },
          { text: t("Manual entry"), onPress: () => goTo(NETWORK_TEST_INPUT_ADDRESS) },
        ]}
      />
    </QRCameraModal>
  );
};
