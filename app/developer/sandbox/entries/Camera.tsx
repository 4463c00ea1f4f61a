/*
 * Two sandbox pages that try the camera: one scans codes, the other takes a photo. Each keeps its
 * latest result in local state and shows it in a polite live region, starting from "Nothing yet".
 * The scanner sits in the page and is opened by state, while the photo modal is opened through the
 * portal hook and awaited.
 */
import { useState } from "react";
import { Button, Text, usePromisePortal } from "../../../components";
import { BarcodeFormat, QRCameraModal } from "../../../components/camera";
import { PhotoCaptureModal } from "../../../components/photo";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

const CodeScanner = () => {
  // The format doubles as the open flag: null hides the modal, so choosing a format and opening
  // the scanner are one update.
  const [format, setFormat] = useState<BarcodeFormat | null>(null);
  const [code, setCode] = useState("Nothing yet");
  const close = () => setFormat(null);
  return (
    <SamplePage>
      <Section row title="Code scanner">
        <Button onPress={() => setFormat(BarcodeFormat.QRCode)}>QR code</Button>
        <Button onPress={() => setFormat(BarcodeFormat.EAN13)}>Barcode</Button>
        <QRCameraModal
          visible={format !== null}
          barcodeFormat={format ?? undefined}
          close={close}
          onCodeScan={({ nativeEvent }) => {
            // The scan handler closes the modal itself, so the page returns after one code;
            // "Cancel" and "Manual entry" close it too but leave the text as it was.
            setCode(nativeEvent.Barcode.data);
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
      <Text aria-live="polite">{code}</Text>
    </SamplePage>
  );
};

const Photo = () => {
  const { showPortalAsync } = usePromisePortal();
  const [path, setPath] = useState("Nothing yet");
  const takePhoto = async () => {
    const { data } = await showPortalAsync(PhotoCaptureModal);
    // A result without data or without a path is shown as "Cancelled".
    setPath(data?.path ?? "Cancelled");
  };
  return (
    <SamplePage>
      <Section row title="Photo">
        <Button onPress={takePhoto}>Take a photo</Button>
      </Section>
      <Text aria-live="polite">{path}</Text>
    </SamplePage>
  );
};

const camera: SandboxEntry = { name: "Camera", components: { "Code scanner": CodeScanner, Photo } };

export default camera;
