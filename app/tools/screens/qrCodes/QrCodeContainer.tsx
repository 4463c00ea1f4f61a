import { Page } from "../../../components/Page";
import { TOOLS_ROOT } from "../../../router/paths";

export const QrCodeContainerWithProvider = () => (
  <Page title="Print QR Codes" parent={TOOLS_ROOT}>
    {null}
  </Page>
);
