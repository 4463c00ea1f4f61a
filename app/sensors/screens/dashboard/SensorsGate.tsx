import type { ReactNode } from "react";
import { useSelector } from "react-redux";
import { Page } from "../../../components/Page";
import { useIsOffline } from "../../../graphql/client";
import { NoInternetState } from "../../components/NoInternetState";
import { SensorsLocked } from "../../components/SensorsLocked";
import { selectMayViewSensors } from "../../rights";

interface Props {
  readonly title: string;
  /** Closes what was opened above a screen. */
  readonly onClose?: () => void;
  readonly children: ReactNode;
}

/** Shows its content only online and to people who may see the sensors. */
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
