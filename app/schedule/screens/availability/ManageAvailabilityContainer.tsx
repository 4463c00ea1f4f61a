/*
 * Loads one availability group by its id, together with approved groups to compare it with and the
 * settings, and turns them into the request that `ManageAvailabilityComponent` shows. The week now
 * in force for the same person goes into the summary card as the contrast. The mutations are
 * defined here and handed down, and the component decides when they run.
 */
import { useState } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { getConnectionNodes, useQuery } from "../../../graphql/client";
import { useParams } from "../../../router";
import { formatAvailabilityGroup, getCurrentAvailabilityGroup } from "../../availability/requests";
import { AvailabilitySummaryCard } from "../../components/availability/AvailabilitySummaryCard";
import { useIsKevraLiteInUse } from "../../components/useIsKevraLiteInUse";
import { ScheduleEventRequestStatusType } from "../../enums";
import { getDayStartHour, getStoreWeekStartsOn } from "../../model/companyRules";
import { useAnimatedRouter } from "../../router";
import type { ManageAvailabilityContainer_online_Query } from "./__generated__/ManageAvailabilityContainer_online_Query.graphql";
import { type AvailabilityRequest, ManageAvailabilityComponent } from "./ManageAvailabilityComponent";
import { getStartOfLastYear } from "./usePersonAvailability";

/**
 * `mask: false` puts the fragment's fields straight into the query's type, so plain functions such
 * as `formatAvailabilityGroup` can read them. The call below passes neither `$mode` nor
 * `$settingsFilter`, although both are required, so `useQuery` has to add them.
 */
const query = graphql`
  query ManageAvailabilityContainer_online_Query(
    $id: ID!
    $mode: ModeInput!
    $settingsFilter: SettingsFilter!
    $scheduleAvailabilityGroupsFilter: ScheduleAvailabilityGroupsFilter
    $scheduleAvailabilityGroupsSortOrder: OrderScheduleAvailabilitiesInput
  ) {
    scheduleAvailabilityGroup(id: $id) {
      ...availabilityFields_group @relay(mask: false)
      person {
        ...availabilityFields_requester @relay(mask: false)
      }
    }
    allScheduleAvailabilityGroups(
      mode: $mode
      filter: $scheduleAvailabilityGroupsFilter
      sortOrder: $scheduleAvailabilityGroupsSortOrder
    ) {
      edges {
        node {
          ...availabilityFields_group @relay(mask: false)
          person {
            id
          }
        }
      }
    }
    settings(mode: $mode, filter: $settingsFilter) {
      allowPreferred
      dayStartHour
    }
  }
`;
/**
 * Returns the same group fields as the query. Relay merges them by id, so the status on screen and
 * the buttons that depend on it follow the decision without a new request.
 */
const approveMutation = graphql`
  mutation ManageAvailabilityContainer_approveScheduleAvailabilityGroup_Mutation(
    $input: ScheduleDecisionInput!
  ) {
    approveScheduleAvailabilityGroup(input: $input) {
      scheduleAvailabilityGroup {
        ...availabilityFields_group @relay(mask: false)
      }
    }
  }
`;
const denyMutation = graphql`
  mutation ManageAvailabilityContainer_denyScheduleAvailabilityGroup_Mutation(
    $input: ScheduleDecisionInput!
  ) {
    denyScheduleAvailabilityGroup(input: $input) {
      scheduleAvailabilityGroup {
        ...availabilityFields_group @relay(mask: false)
      }
    }
  }
`;

/** Somebody's new week beside the one that it replaces, for a manager to decide on. */
const ManageAvailabilityContainer = () => {
  const { id = "" } = useParams();
  const { location } = useAnimatedRouter();
  // Router state can be absent, hence the empty object. `personId` is then undefined and the
  // filter does not narrow the groups to one person.
  const { personId } = (location.state ?? {}) as { readonly personId?: string };
  const weekStartsOn = useSelector(getStoreWeekStartsOn);
  // Computed once when the screen mounts. A value computed anew in each render could change the
  // query's variables and make it load again.
  const [lastYear] = useState(getStartOfLastYear);
  const result = useQuery<ManageAvailabilityContainer_online_Query>(query, {
    id,
    scheduleAvailabilityGroupsFilter: {
      personId,
      startTimestamp: lastYear,
      requestStatus: [ScheduleEventRequestStatusType.APPROVED],
    },
    scheduleAvailabilityGroupsSortOrder: { orderBy: "startTimestamp", orderDirection: "ASC" },
  });
  const { scheduleAvailabilityGroup: group, allScheduleAvailabilityGroups, settings } = result.data ?? {};
  // The person is known only after the query has answered, so this starts without an id, and the
  // decision buttons stay hidden as long as the result is undefined.
  const isKevraLiteInUse = useIsKevraLiteInUse(group?.person?.id);

  // Yields undefined while the query is loading, and also for a group without a person, since both
  // the card and the decision need one.
  const getRequest = (): AvailabilityRequest | undefined => {
    if (!group?.person) return undefined;
    const { id: groupId, person } = group;
    const request = formatAvailabilityGroup(group, weekStartsOn);
    // A notification names no person, so the answer has everybody's weeks.
    const otherWeeks = getConnectionNodes(allScheduleAvailabilityGroups)
      .filter((other) => other.person?.id === person.id && other.id !== groupId)
      .map((other) => formatAvailabilityGroup(other, weekStartsOn));
    // The request's own fields are spread first, so the props after them win over fields of the
    // same name. The comparison uses the current one of the person's other approved weeks; if
    // there is none, the card gets undefined and has nothing to contrast. The request itself was
    // filtered out above, as an approved one would otherwise be compared with itself.
    const card = (
      <AvailabilitySummaryCard
        {...request}
        allowPreferred={settings?.allowPreferred ?? false}
        dayStartHour={getDayStartHour(settings?.dayStartHour)}
        contrastingWeekAvailability={getCurrentAvailabilityGroup(otherWeeks)?.weekAvailability}
      />
    );
    return { request, person, card };
  };
  return (
    <ManageAvailabilityComponent
      query={result}
      found={getRequest()}
      approveMutation={approveMutation}
      denyMutation={denyMutation}
      isKevraLiteInUse={isKevraLiteInUse}
    />
  );
};

export default ManageAvailabilityContainer;
