import type { PopupProps } from "../../../components";
import { Drawer } from "../../../components/Drawer";

interface Props extends PopupProps {
  /** Sensors that are chosen already. */
  readonly selectedDeviceIds?: readonly string[];
}

export const TurnOffAlertsContainer = ({ open, cancel }: Props) => (
  <Drawer visible={open} onClose={cancel}>
    {null}
  </Drawer>
);
