import type { PopupProps } from "../../../components";
import { Drawer } from "../../../components/Drawer";

interface Props extends PopupProps {
  /** Only its alerts. */
  readonly sensorDeviceId?: string;
}

export const AlertsHistory = ({ open, cancel }: Props) => (
  <Drawer visible={open} onClose={cancel}>
    {null}
  </Drawer>
);
