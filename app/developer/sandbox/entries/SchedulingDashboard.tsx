/*
 * Lays out the small parts of the scheduling dashboard on one page, and the app bar for acting as
 * another person in a sample of its own. The parts get fixed texts and share one empty handler, so
 * pressing them changes nothing. Only the name in the app bar can be edited.
 */
import { DashboardHeader } from "../../../schedule/components/DashboardHeader";
import { EmptyStateCard } from "../../../schedule/components/EmptyStateCard";
import { LinkWidget } from "../../../schedule/components/LinkWidget";
import { ProxyAppBar } from "../../../schedule/components/ProxyAppBar";
import { ViewAllButton } from "../../../schedule/components/ViewAllButton";
import { useText } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

/**
 * One function for all the parts, for handlers that have to be passed but have no effect to show.
 */
const doNothing = () => {};

const Parts = () => (
  <SamplePage>
    <DashboardHeader title="Pickups" subtitle="Work extra hours." onPress={doNothing} />
    <EmptyStateCard
      title="No assigned shifts"
      description="If you have questions about the schedule, talk to a Schedule Manager."
      iconName="calendar"
      accessibilityLabel="View shifts"
      onPress={doNothing}
    />
    <LinkWidget
      title="Update your availability"
      subtitle="Create your availability so your manager knows when they can schedule you."
      leftIconName="checkbox-marked-circle-outline"
      onPress={doNothing}
    />
    <ViewAllButton onPress={doNothing} style={{ width: 124, height: 170 }} />
  </SamplePage>
);

/**
 * The hook is called inside the props, yet it still runs on each render of this component, so it
 * must stay unconditional.
 */
const ForSomebodyElse = () => (
  <ProxyAppBar name={useText("Name", "Ana Ruiz")} onNamePress={doNothing} onDonePress={doNothing} />
);

const schedulingDashboard: SandboxEntry = {
  name: "Scheduling Dashboard",
  components: { Parts, ForSomebodyElse },
};

export default schedulingDashboard;
