/*
 * Renders a button that opens a person's schedule in a drawer above the record, so the route stays
 * the same. It shows nothing if the settings hide scheduling.
 */
import { useSelector } from "react-redux";
import { usePromisePortal } from "../../../components";
import { getFullName, type Named } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { lazyScreen } from "../../../router";
import { selectShouldShowSchedulingTab } from "../../../state/settings/selectors";
import { RecordButton } from "./RecordButton";

/**
 * The drawer's code is loaded by a dynamic import, apart from this module. Its named export is
 * handed over as `default`.
 */
const ScheduleViewDrawer = lazyScreen(async () => ({
  default: (await import("../../../schedule/components/weeks/ScheduleViewDrawer")).ScheduleViewDrawer,
}));

/** Shows when the person works. */
export const ScheduleButton = ({ person }: { readonly person: Named & { readonly id: string } }) => {
  const { showPortal } = usePromisePortal();
  const shouldShowScheduling = useSelector(selectShouldShowSchedulingTab);
  // Stays below the hooks, so that they run at each render even if the button is hidden.
  if (!shouldShowScheduling) return null;
  const title = t("%{fullName}'s Schedule", { fullName: getFullName(person) });
  const open = () => showPortal(ScheduleViewDrawer, { personId: person.id, title });
  return <RecordButton icon="calendar" label={t("Schedule")} onPress={open} />;
};
