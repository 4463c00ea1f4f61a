/*
 * Shows a link into the availability flow to a person who has no pending or approved availability.
 * One query reads both the person's availability groups and the settings that the flow starts
 * with, so a press needs no further request. Until the groups are known, and once there is one
 * that counts, nothing is drawn.
 */
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { t } from "../../../core/translator";
import { getConnectionNodes, useQuery } from "../../../graphql/client";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { selectShouldShowAvailabilityExceptions } from "../../../state/settings/selectors";
import type { AvailabilityFlowState } from "../../availability/flowState";
import { LinkWidget } from "../../components/LinkWidget";
import { SCHEDULING_RELEASE_DATE } from "../../constants";
import { ScheduleEventRequestStatusType } from "../../enums";
import { getDayStartHour } from "../../model/companyRules";
import { SCHEDULING_ROUTES } from "../../paths";
import { useAnimatedRouter } from "../../router";
import type { FirstAvailabilitySection_online_Query } from "./__generated__/FirstAvailabilitySection_online_Query.graphql";

const query = graphql`
  query FirstAvailabilitySection_online_Query(
    $mode: ModeInput!
    $first: Int
    $scheduleAvailabilityGroupsFilter: ScheduleAvailabilityGroupsFilter
    $settingsFilter: SettingsFilter!
  ) {
    allScheduleAvailabilityGroups(mode: $mode, first: $first, filter: $scheduleAvailabilityGroupsFilter) {
      edges {
        node {
          id
          status
        }
      }
    }
    settings(mode: $mode, filter: $settingsFilter) {
      id
      allowPreferred
      dayStartHour
    }
  }
`;

const { PENDING_APPROVAL, APPROVED } = ScheduleEventRequestStatusType;

/** Asks people who have never said when they can work to do so. */
export const FirstAvailabilitySection = () => {
  const personId = useSelector(selectAuthedPersonId);
  const shouldShowAvailabilityExceptions = useSelector(selectShouldShowAvailabilityExceptions);
  const { pushDown } = useAnimatedRouter();
  // One group is enough, since the question is whether there is any. The filter leaves out groups
  // with other statuses, so that such a group can't take the single place and hide one that
  // counts.
  const { data } = useQuery<FirstAvailabilitySection_online_Query>(query, {
    first: 1,
    scheduleAvailabilityGroupsFilter: {
      personId,
      requestStatus: [PENDING_APPROVAL, APPROVED],
      startTimestamp: SCHEDULING_RELEASE_DATE,
    },
  });
  const groups = data?.allScheduleAvailabilityGroups;
  // Without an answer of the server nobody knows whether there is one.
  if (!groups) return null;
  // The status is checked here as well as in the filter, so a group with another status that is
  // still in `data` does not hide the link.
  const hasAvailability = getConnectionNodes(groups).some(
    ({ status }) => status === PENDING_APPROVAL || status === APPROVED,
  );
  if (hasAvailability) return null;

  // Hands the settings to the first step as router state. They can be missing even when the groups
  // are there: preferred times then count as not allowed, and `getDayStartHour` is left to deal
  // with the missing hour.
  const begin = () => {
    const state: AvailabilityFlowState = {
      allowPreferred: data.settings?.allowPreferred ?? false,
      dayStartHour: getDayStartHour(data.settings?.dayStartHour),
    };
    const { AVAILABILITY_TYPE, AVAILABILITY_START_DATE } = SCHEDULING_ROUTES;
    // With availability exceptions switched on, the person first picks a type; otherwise the flow
    // begins at the start date.
    pushDown(shouldShowAvailabilityExceptions ? AVAILABILITY_TYPE : AVAILABILITY_START_DATE, { state });
  };
  return (
    <LinkWidget
      leftIconName="checkbox-marked-circle-outline"
      title={t("Update your availability")}
      subtitle={t("Create your availability so your manager knows when they can schedule you.")}
      onPress={begin}
    />
  );
};
