/*
 * Shows a QR code for the text that the control holds, and passes the new text on whenever it
 * changes.
 */
import { QrCodePicture } from "../../../components/QrCodePicture";
import { useText } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

const QrCodePictureSandbox = () => {
  const text = useText("Text", "KEVRA");
  return (
    <SamplePage>
      <QrCodePicture text={text} />
    </SamplePage>
  );
};

const qrCodePicture: SandboxEntry = { name: "QR Code", components: { QrCodePictureSandbox } };

export default qrCodePicture;
