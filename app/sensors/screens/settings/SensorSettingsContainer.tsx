import type { PopupProps } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";

export const SensorSettingsContainer = ({ cancel }: PopupProps) => (
  <DialogBox title="Settings" size="full" close={cancel}>
    {null}
  </DialogBox>
);
