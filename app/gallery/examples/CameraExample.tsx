/*
 * Opens a code scanner and a photo dialog from buttons and prints the latest outcome in one line
 * of text. The scanner stays in the tree and follows local state, while the photo dialog is opened
 * through the promise portal and awaited. Both paths end in `setResult`.
 */
import { useState } from "react";
import { Button, Text, usePromisePortal } from "../../components";
import { BarcodeFormat, QRCameraModal } from "../../components/camera";
import { PhotoCaptureModal } from "../../components/photo";
import { Section } from "../Section";

export const CameraExample = () => {
  const { showPortalAsync } = usePromisePortal();
  // Holds both whether the scanner is open and which kind of code it reads; null means closed. The
  // test is against null, not truthiness, so an enum member equal to 0 would still open it.
  const [format, setFormat] = useState<BarcodeFormat | null>(null);
  const [result, setResult] = useState("Nothing yet");
  // Leaves `result` alone, so a cancelled scan keeps the previous text, while a photo without a
  // path writes "Cancelled".
  const close = () => setFormat(null);
  return (
    <>
      <Section row title="Code scanner">
        <Button onPress={() => setFormat(BarcodeFormat.QRCode)}>QR code</Button>
        <Button onPress={() => setFormat(BarcodeFormat.EAN13)}>Barcode</Button>
        <QRCameraModal
          visible={format !== null}
          barcodeFormat={format ?? undefined}
          close={close}
          onCodeScan={({ nativeEvent }) => {
            setResult(nativeEvent.Barcode.data);
            close();
          }}
        >
          <QRCameraModal.ButtonFooter
            buttons={[
              { text: "Cancel", onPress: close },
              { text: "Manual entry", onPress: close },
            ]}
          />
        </QRCameraModal>
      </Section>
      <Section row title="Photo">
        <Button
          onPress={async () =>
            setResult((await showPortalAsync(PhotoCaptureModal)).data?.path ?? "Cancelled")
          }
        >
          Take a photo
        </Button>
      </Section>
      <Text aria-live="polite">{result}</Text>
    </>
  );
};
