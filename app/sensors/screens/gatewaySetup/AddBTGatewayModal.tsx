import type { PopupProps } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";

export const AddBTGatewayModal = ({ cancel }: PopupProps) => (
  <DialogBox title="Gateway Setup" close={cancel}>
    {null}
  </DialogBox>
);
