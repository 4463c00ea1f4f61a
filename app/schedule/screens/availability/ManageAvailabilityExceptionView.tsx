/*
 * Loads one availability exception by the id in the route and hands it to
 * `ManageAvailabilityComponent` as a request, a person and a ready card. The query result goes
 * along as well, so that the component can tell loading and failure from a record that is absent.
 * Both mutations are only passed on: nothing here commits them.
 */
import { graphql } from "react-relay";
import { useQuery } from "../../../graphql/client";
import { useParams } from "../../../router";
import { formatAvailabilityException } from "../../availability/requests";
import { AvailabilitySummaryCard } from "../../components/availability/AvailabilitySummaryCard";
import { getDayStartHour } from "../../model/companyRules";
import type { ManageAvailabilityExceptionView_online_Query } from "./__generated__/ManageAvailabilityExceptionView_online_Query.graphql";
import { type AvailabilityRequest, ManageAvailabilityComponent } from "./ManageAvailabilityComponent";

/**
 * The fragments are unmasked, so their fields can be read straight from the result, here by
 * `formatAvailabilityException`, without a fragment hook.
 */
const query = graphql`
  query ManageAvailabilityExceptionView_online_Query(
    $id: ID!
    $mode: ModeInput!
    $settingsFilter: SettingsFilter!
  ) {
    scheduleAvailabilityException(id: $id) {
      ...availabilityFields_exception @relay(mask: false)
      person {
        ...availabilityFields_requester @relay(mask: false)
      }
    }
    settings(mode: $mode, filter: $settingsFilter) {
      allowPreferred
      dayStartHour
    }
  }
`;
/**
 * Selects the same exception fields as the query, which lets Relay update the stored record with
 * the outcome of the decision.
 */
const approveMutation = graphql`
  mutation ManageAvailabilityExceptionView_approveScheduleAvailabilityException_Mutation(
    $input: ScheduleDecisionInput!
  ) {
    approveScheduleAvailabilityException(input: $input) {
      scheduleAvailabilityException {
        ...availabilityFields_exception @relay(mask: false)
      }
    }
  }
`;
const denyMutation = graphql`
  mutation ManageAvailabilityExceptionView_denyScheduleAvailabilityException_Mutation(
    $input: ScheduleDecisionInput!
  ) {
    denyScheduleAvailabilityException(input: $input) {
      scheduleAvailabilityException {
        ...availabilityFields_exception @relay(mask: false)
      }
    }
  }
`;

/** An exception that somebody asks for, for a manager to decide on. */
const ManageAvailabilityExceptionView = () => {
  const { id = "" } = useParams();
  const result = useQuery<ManageAvailabilityExceptionView_online_Query>(query, { id });
  // Both are undefined until data arrives, hence the optional access and the defaults below.
  const { scheduleAvailabilityException: exception, settings } = result.data ?? {};

  const getRequest = (): AvailabilityRequest | undefined => {
    // An exception without a person counts as not found, since a decision needs somebody whom it
    // concerns.
    if (!exception?.person) return undefined;
    const request = formatAvailabilityException(exception);
    // Missing settings don't hold the card back: preferred hours then count as not allowed, and
    // `getDayStartHour` deals with an hour that is absent.
    const card = (
      <AvailabilitySummaryCard
        status={request.status}
        startTimestamp={request.startTimestamp}
        exceptions={[request]}
        allowPreferred={settings?.allowPreferred ?? false}
        dayStartHour={getDayStartHour(settings?.dayStartHour)}
      />
    );
    return { request, person: exception.person, card };
  };
  return (
    <ManageAvailabilityComponent
      query={result}
      found={getRequest()}
      approveMutation={approveMutation}
      denyMutation={denyMutation}
      // Only the approval of a first week ends the use of the older application, not that of an exception.
      isKevraLiteInUse={false}
    />
  );
};

export default ManageAvailabilityExceptionView;
