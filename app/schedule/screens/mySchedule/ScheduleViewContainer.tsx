/*
 * Shows the signed-in person their own schedule and opens a shift's details on a tap.
 * `OwnSchedule` reads the person from the store and loads the weeks through `useSchedule`; the
 * container puts a page with a title and a way back around it. `OwnSchedule` brings no `Page`
 * itself, so the pickups screen can place it beside its list.
 */
import { useSelector } from "react-redux";
import { Page } from "../../../components/Page";
import { t } from "../../../core/translator";
import { selectAuthedPerson } from "../../../state/auth/personAuth";
import { ScheduleView } from "../../components/weeks/ScheduleView";
import { useSchedule } from "../../components/weeks/useSchedule";
import type { FormattedShift } from "../../model/records";
import { getRecordPath, SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import { useMultiLocationScheduling } from "../../useMultiLocationScheduling";

/** The signed-in person's schedule, which other screens show too. */
export const OwnSchedule = () => {
  const { id } = useSelector(selectAuthedPerson);
  const { pushRight } = useAnimatedRouter();
  const { query, myStructuredSchedule } = useSchedule(id);
  // Details are found by `parentId`, not by the shift's own `id`. A tap on a shift without one
  // does nothing.
  const openShift = ({ parentId }: FormattedShift) => {
    if (parentId) pushRight(getRecordPath(SCHEDULING_ROUTES.SCHEDULE_SHIFT_DETAILS, parentId));
  };
  return (
    <ScheduleView
      query={query}
      schedule={myStructuredSchedule}
      multiLocationSchedulingProps={useMultiLocationScheduling()}
      onCardPress={openShift}
    />
  );
};

/** The screen with the signed-in person's schedule. */
const ScheduleViewContainer = () => {
  const { firstName } = useSelector(selectAuthedPerson);
  const { pushLeft } = useAnimatedRouter();
  return (
    <Page
      title={t("%{firstName}'s Schedule", { firstName: firstName ?? "" })}
      parent={() => pushLeft(SCHEDULING_ROUTES.DASHBOARD)}
      parentLabel={t("Go back")}
      scrolls={false}
    >
      <OwnSchedule />
    </Page>
  );
};
export default ScheduleViewContainer;
