import type { ReactNode } from "react";
import { useSelector } from "react-redux";
import { Page } from "../../../components/Page";
import { useIsOffline } from "../../../graphql/client";
import { NoInternetState } from "../../components/NoInternetState";
import { SensorsLocked } from "../../components/SensorsLocked";
import { selectMayViewSensors } from "../../rights";

interface Props {
  readonly title: string;
  /** Of what is opened above a screen. */
  readonly onClose?: () => void;
  readonly children: ReactNode;
}

/** Only the server knows how the sensors are, and it tells not everybody. */
export const SensorsGate = ({ title, onClose, children }: Props) => {
  const isOffline = useIsOffline();
  const canView = useSelector(selectMayViewSensors);
  if (canView && !isOffline) return children;
  return (
    <Page title={title} parent={onClose} scrolls={false}>
      {isOffline ? <NoInternetState /> : <SensorsLocked />}
    </Page>
  );
};
