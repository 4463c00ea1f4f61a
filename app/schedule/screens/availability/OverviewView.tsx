/*
 * Shows one person's availability as a list of cards, with links to change it, to open time off
 * and, for managers, to act for somebody else. `OverviewView` settles whose data is loaded and
 * waits for it; `Content` then sorts the loaded groups and exceptions into the order of the
 * screen. The person being acted for is passed along on each way out to a card, to the update
 * steps or to time off, so that the next screen stays with the same person.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Heading } from "../../../components";
import { useMinute } from "../../../components/useMinute";
import { t } from "../../../core/translator";
import { QueryState } from "../../../graphql/client";
import { stringifyQuery } from "../../../router/queryString";
import { selectAuthedPersonId, selectIsSchedulingAdminAndUp } from "../../../state/auth/personAuth";
import { selectShouldShowAvailabilityExceptions } from "../../../state/settings/selectors";
import type { AvailabilityFlowState } from "../../availability/flowState";
import type { AvailabilityGroupItem } from "../../availability/records";
import {
  checkIfAvailabilityIsCurrent,
  checkIfExceptionIsOver,
  determineOverviewUrl,
  getCurrentAvailabilityGroup,
  getPendingOrApprovedAvailabilityStartTimestamps,
} from "../../availability/requests";
import { AvailabilitySummaryCard } from "../../components/availability/AvailabilitySummaryCard";
import { LinkWidget } from "../../components/LinkWidget";
import { getRecordPath, SCHEDULING_ROUTES } from "../../paths";
import { useProxyPersonId } from "../../proxyMode";
import { useAnimatedRouter } from "../../router";
import { ProxyBar, useActAs } from "../frame/ProxyBar";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import { type PersonAvailability, usePersonAvailability } from "./usePersonAvailability";

/** When somebody can work, now and later, and how their requests to change it stand. */
const OverviewView = () => {
  const ownPersonId = useSelector(selectAuthedPersonId);
  const proxyModeForPersonId = useProxyPersonId();
  // The person being acted for comes before the signed-in one, so in proxy mode everything below
  // is about them.
  const { query, availability } = usePersonAvailability(proxyModeForPersonId ?? ownPersonId);
  return (
    <View style={styles.fill}>
      {proxyModeForPersonId !== undefined && (
        <ProxyBar personId={proxyModeForPersonId} getPath={determineOverviewUrl} />
      )}
      <QueryState query={query} data={availability}>
        {(found) => (
          <ScrollView>
            <ScheduleContentWrapper>
              <Heading>{t("Availability")}</Heading>
              <Content availability={found} proxyModeForPersonId={proxyModeForPersonId} />
            </ScheduleContentWrapper>
          </ScrollView>
        )}
      </QueryState>
    </View>
  );
};

interface Props {
  readonly availability: PersonAvailability;
  /**
   * Undefined when people look at their own availability.
   */
  readonly proxyModeForPersonId: string | undefined;
}

const Content = ({ availability, proxyModeForPersonId }: Props) => {
  const { groups, exceptions, allowPreferred, dayStartHour } = availability;
  const { push, pushDown, pushRight } = useAnimatedRouter();
  // Uses the same path function as the `ProxyBar` above, so choosing a person there or here leads
  // to the same kind of address.
  const choosePerson = useActAs(determineOverviewUrl);
  const isManager = useSelector(selectIsSchedulingAdminAndUp);
  const shouldShowAvailabilityExceptions = useSelector(selectShouldShowAvailabilityExceptions);

  // What is current or over depends on the clock and not on the loaded data alone, and the calls
  // below are handed no time. They have to run again as time passes, although nothing new has
  // loaded.
  useMinute();
  const current = getCurrentAvailabilityGroup(groups);
  // Leaves out weeks that were approved earlier and have begun: the present one has replaced them.
  const otherGroups = groups
    .filter(({ startTimestamp, status }) => !checkIfAvailabilityIsCurrent(startTimestamp, status))
    .toSorted(compareRequests);
  // Is worked out even if exceptions are switched off; the setting is looked at only where the
  // cards are drawn.
  const presentExceptions = exceptions.filter((exception) => !checkIfExceptionIsOver(exception));

  const onUpdateAvailabilityButtonPress = () => {
    // The steps that follow work from this state and pass it on to one another. The start
    // timestamps of pending and approved weeks become the days that the calendar refuses, and an
    // empty list of them marks a first availability. Without a current group there is no week to
    // start from, and `currentWeekAvailability` stays undefined.
    const state: AvailabilityFlowState = {
      allowPreferred,
      dayStartHour,
      proxyModeForPersonId,
      pendingOrApprovedAvailabilityStartTimestamps: getPendingOrApprovedAvailabilityStartTimestamps(groups),
      currentWeekAvailability: current?.weekAvailability,
    };
    // With exceptions switched on, people first have to say which type of change they want;
    // otherwise only a new week is possible and that step is skipped.
    pushDown(
      shouldShowAvailabilityExceptions
        ? SCHEDULING_ROUTES.AVAILABILITY_TYPE
        : SCHEDULING_ROUTES.AVAILABILITY_START_DATE,
      { state },
    );
  };
  // Serves groups and exceptions alike, since it reads only fields that both have. The route tells
  // which details screen opens, so it has to match the kind of record.
  const getCardProps = ({ id, status, startTimestamp }: AvailabilityGroupItem, route: string) => ({
    status,
    startTimestamp,
    allowPreferred,
    dayStartHour,
    onPress: () => pushRight(getRecordPath(route, id), { state: { proxyModeForPersonId } }),
  });
  const renderGroup = (group: AvailabilityGroupItem) => (
    <AvailabilitySummaryCard
      key={group.id}
      {...getCardProps(group, SCHEDULING_ROUTES.AVAILABILITY_DETAILS)}
      weekAvailability={group.weekAvailability}
    />
  );
  // Time off has a route of its own for proxy mode and gets the person in the query string, not in
  // the router state as the other screens here do.
  const openTimeOff = () =>
    push(
      proxyModeForPersonId === undefined
        ? SCHEDULING_ROUTES.TIME_OFF_OVERVIEW
        : `${SCHEDULING_ROUTES.TIME_OFF_PROXY_OVERVIEW}?${stringifyQuery({ proxyModeForPersonId })}`,
    );
  // The present week comes first, then exceptions that aren't over, then the other groups. Acting
  // for somebody is offered only to managers who aren't doing so already; in proxy mode the bar
  // above takes that place.
  return (
    <>
      <LinkWidget
        leftIconName="pencil"
        title={t("Update availability")}
        subtitle={groups.length > 0 ? undefined : t("No hours have been given yet.")}
        onPress={onUpdateAvailabilityButtonPress}
      />
      {current && renderGroup(current)}
      {shouldShowAvailabilityExceptions &&
        presentExceptions.map((exception) => (
          <AvailabilitySummaryCard
            key={exception.id}
            {...getCardProps(exception, SCHEDULING_ROUTES.AVAILABILITY_EXCEPTION_DETAILS)}
            exceptions={[exception]}
          />
        ))}
      {otherGroups.map(renderGroup)}
      <LinkWidget leftIconName="calendar-clock" title={t("Time off")} onPress={openTimeOff} />
      {isManager && proxyModeForPersonId === undefined && (
        <LinkWidget
          leftIconName="account-group"
          title={t("Act as a different person")}
          subtitle={t("See and change when they can work.")}
          onPress={choosePerson}
        />
      )}
    </>
  );
};

/**
 * Stands below `Content`, as does `compareRequests`, which works because both are first called
 * while rendering, when the whole module has been evaluated.
 */
const isOpen = ({ status }: AvailabilityGroupItem): boolean =>
  status === "PENDING_APPROVAL" || status === "APPROVED";

/** First what is approved or waits, by its start. Then what was refused or withdrawn, the latest first. */
const compareRequests = (one: AvailabilityGroupItem, other: AvailabilityGroupItem): number => {
  // An open request goes before a closed one whatever their dates are. Past this line both are of
  // the same kind, so asking `one` alone is enough below.
  if (isOpen(one) !== isOpen(other)) return isOpen(one) ? -1 : 1;
  // The factor turns the order round for closed requests. Open ones starting at 100 and 300 give
  // -200, so 100 comes first; refused ones starting at 200 and 50 give 150 * -1 = -150, so 200
  // comes first.
  return (one.startTimestamp - other.startTimestamp) * (isOpen(one) ? 1 : -1);
};

const styles = StyleSheet.create({ fill: { flex: 1 } });

export default OverviewView;
