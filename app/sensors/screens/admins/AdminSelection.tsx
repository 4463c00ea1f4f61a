/*
 * Loads the location's present admins and all people, and lets somebody tick who is to be told of
 * alerts. Until something is ticked the selection follows the server; from then on the local
 * choice counts. Continuing either saves at once or, if somebody chosen can't be reached, moves on
 * to the contacts step. The chosen ids travel in the address, so coming back from there restores
 * the choice.
 */
import { useState } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { BottomActionButton } from "../../../components/BottomActionButton";
import { MultiSelect } from "../../../components/MultiSelect";
import { useUnsaved } from "../../../components/useUnsaved";
import { toGlobalId } from "../../../core/globalId";
import { getFullName } from "../../../core/text/names";
import { t } from "../../../core/translator";
import { QueryState, useLiveQuery } from "../../../graphql/client";
import { sortPeople } from "../../../people/sortPeople";
import { useHistory, useLocation } from "../../../router";
import { selectLocationId } from "../../../state/auth/deviceAuth";
import { NoInternetState } from "../../components/NoInternetState";
import type { AdminSelection_online_Query } from "./__generated__/AdminSelection_online_Query.graphql";
import { AdminsFrame } from "./AdminsFrame";
import { getAdminsRoute, getPersonIdsFromURLPath, isReachable } from "./contacts";
import { useAssignAdmins } from "./useAssignAdmins";

/** The step in which people choose who is told of alerts. */
export const AdminSelection = () => {
  const history = useHistory();
  const { search } = useLocation();
  const locationId = toGlobalId("Location", useSelector(selectLocationId) ?? "");
  const query = useLiveQuery<AdminSelection_online_Query>(
    graphql`
      query AdminSelection_online_Query($mode: ModeInput!, $locationId: ID!) {
        sensorsConfig(id: $locationId, mode: $mode) {
          id
          sensorAdmins {
            id
          }
        }
        people(mode: $mode) {
          id
          firstName
          lastName
          emails {
            email
            id
          }
          phoneNumbers {
            number
            id
          }
        }
      }
    `,
    { locationId },
    { online: true, tables: ["Person"] },
  );
  // Null means that nothing was chosen here yet, which an empty list could not express: that one
  // stands for everybody being unticked. Ids from the address count as a change from the start, so
  // a choice brought back from the contacts step is still treated as unsaved.
  const [changed, setChanged] = useState(() => (search ? getPersonIdsFromURLPath(search) : null));
  useUnsaved(changed !== null);
  const admins = query.data?.sensorsConfig?.sensorAdmins;
  // The order matters: with admins A and B on the server and a local choice of only A, the result
  // is A. An empty local list also wins over the server's, and then the button is disabled.
  const selected = changed ?? admins?.map(({ id }) => id) ?? [];
  const { assign, isSaving } = useAssignAdmins(() => ({ sensorAdmins: selected }));
  // Without the present admins, saving would remove them. So nobody can be chosen after a failure.
  const people = admins || !query.error ? query.data?.people : null;
  // One unreachable person among three is enough to send all three ids to the contacts step, with
  // nothing saved before. The check needs the loaded people, since the selection holds bare ids;
  // the button stays disabled until they are there.
  const save = () => {
    const chosen = people?.filter(({ id }) => selected.includes(id)) ?? [];
    if (chosen.every(isReachable)) void assign();
    else history.push(getAdminsRoute("CONTACTS", selected));
  };
  return (
    <AdminsFrame
      title={t("Who should be told when a sensor raises an alert?")}
      subTitle={t("Choose at least one Sensors Admin.")}
    >
      <QueryState query={query} data={people} offline={<NoInternetState onRetry={query.retry} />}>
        {(all) => (
          <MultiSelect
            data={sortPeople({ people: all, sortByLastName: false })}
            idExtractor={({ id }) => id}
            labelExtractor={getFullName}
            selected={selected}
            onChange={setChanged}
          />
        )}
      </QueryState>
      <BottomActionButton
        buttonText={t("Continue")}
        disabled={selected.length === 0 || isSaving || !people}
        loading={isSaving}
        onPress={save}
      />
    </AdminsFrame>
  );
};
