/*
 * Shows the same devices as a list or as cards, whichever view is passed in, with the set-up
 * status on top. The list takes that status as its header together with the refresh control; the
 * cards share one ScrollView with it, so in both views it is part of what the view is given to
 * draw.
 */
import type { ReactElement } from "react";
import { ScrollView } from "react-native";
import { CardView } from "./CardView";
import type { ShownDevices } from "./devices";
import { ListView } from "./ListView";
import { SetupStatus } from "./SetupStatus";
import type { MainView } from "./useMainView";

interface Props extends ShownDevices {
  readonly view: MainView;
  readonly refreshControl: ReactElement;
}

/** All sensors, gateways and lights of the location, and how they are doing. */
export const Dashboard = ({ view, refreshControl, ...props }: Props) => {
  const setup = <SetupStatus {...props} />;
  if (view === "LIST") return <ListView {...props} header={setup} refreshControl={refreshControl} />;
  return (
    <ScrollView refreshControl={refreshControl}>
      {setup}
      <CardView {...props} />
    </ScrollView>
  );
};
