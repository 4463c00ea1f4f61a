import { usePromisePortal } from "../../../components";
import { getFullName, type Named } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { ScheduleViewDrawer } from "../../components/weeks/ScheduleViewDrawer";

/** Shows somebody's whole schedule beside the request that they take part in. */
export const useShowSchedule = () => {
  const { showPortal } = usePromisePortal();
  return (person: Named & { readonly id: string }) =>
    showPortal(ScheduleViewDrawer, {
      personId: person.id,
      title: t("%{fullName}'s Schedule", { fullName: getFullName(person) }),
    });
};
