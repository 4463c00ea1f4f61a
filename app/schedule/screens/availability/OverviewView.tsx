import { ScrollView, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { Heading } from "../../../components";
import { nowInSeconds } from "../../../core/time";
import { t } from "../../../core/translator";
import { QueryState } from "../../../graphql/client";
import { stringifyQuery } from "../../../router/queryString";
import { selectAuthedPersonId, selectIsSchedulingAdminAndUp } from "../../../state/auth/personAuth";
import { selectShouldShowAvailabilityExceptions } from "../../../state/settings/selectors";
import type { AvailabilityGroupItem } from "../../availability/records";
import {
  checkIfAvailabilityIsCurrent,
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

/** When somebody can work, now and later, and what has become of their requests to change it. */
const OverviewView = () => {
  const ownPersonId = useSelector(selectAuthedPersonId);
  const proxyModeForPersonId = useProxyPersonId();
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
  readonly proxyModeForPersonId: string | undefined;
}

const Content = ({ availability, proxyModeForPersonId }: Props) => {
  const { groups, exceptions, allowPreferred, dayStartHour } = availability;
  const { push, pushDown, pushRight } = useAnimatedRouter();
  const choosePerson = useActAs(determineOverviewUrl);
  const isManager = useSelector(selectIsSchedulingAdminAndUp);
  const shouldShowAvailabilityExceptions = useSelector(selectShouldShowAvailabilityExceptions);

  const current = getCurrentAvailabilityGroup(groups);
  const items = [
    ...(current ? [{ ...current, kind: "group" } as const] : []),
    ...(shouldShowAvailabilityExceptions ? exceptions : [])
      // One that was ended just now.
      .filter(({ endTimestamp }) => endTimestamp === null || endTimestamp > nowInSeconds())
      .map((exception) => ({ ...exception, kind: "exception" }) as const),
    ...groups
      // Of those that were approved before, the present one has taken the place.
      .filter(({ startTimestamp, status }) => !checkIfAvailabilityIsCurrent(startTimestamp, status))
      .toSorted(compareRequests)
      .map((group) => ({ ...group, kind: "group" }) as const),
  ];

  const onUpdateAvailabilityButtonPress = () => {
    const state = {
      allowPreferred,
      dayStartHour,
      proxyModeForPersonId,
      pendingOrApprovedAvailabilityStartTimestamps: getPendingOrApprovedAvailabilityStartTimestamps(groups),
    };
    const weekAvailability = current?.weekAvailability;
    if (shouldShowAvailabilityExceptions) pushDown(SCHEDULING_ROUTES.AVAILABILITY_TYPE, { state });
    else pushDown(SCHEDULING_ROUTES.AVAILABILITY_START_DATE, { state: { ...state, weekAvailability } });
  };
  const renderOtherItems = (item: (typeof items)[number]) => {
    const isGroup = item.kind === "group";
    const route = isGroup
      ? SCHEDULING_ROUTES.AVAILABILITY_DETAILS
      : SCHEDULING_ROUTES.AVAILABILITY_EXCEPTION_DETAILS;
    return (
      <AvailabilitySummaryCard
        key={item.id}
        status={item.status}
        startTimestamp={item.startTimestamp}
        weekAvailability={isGroup ? item.weekAvailability : undefined}
        exceptions={isGroup ? undefined : [item]}
        allowPreferred={allowPreferred}
        dayStartHour={dayStartHour}
        onPress={() => pushRight(getRecordPath(route, item.id), { state: { proxyModeForPersonId } })}
      />
    );
  };
  const openTimeOff = () =>
    push(
      proxyModeForPersonId === undefined
        ? SCHEDULING_ROUTES.TIME_OFF_OVERVIEW
        : `${SCHEDULING_ROUTES.TIME_OFF_PROXY_OVERVIEW}?${stringifyQuery({ proxyModeForPersonId })}`,
    );
  return (
    <>
      <LinkWidget
        leftIconName="pencil"
        title={t("Update availability")}
        subtitle={groups.length > 0 ? undefined : t("Nobody knows yet when you can work.")}
        onPress={onUpdateAvailabilityButtonPress}
      />
      {items.map(renderOtherItems)}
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

const isOpen = ({ status }: AvailabilityGroupItem): boolean =>
  status === "PENDING_APPROVAL" || status === "APPROVED";

/** What is to come, in its order, and then what came to nothing, the latest first. */
const compareRequests = (one: AvailabilityGroupItem, other: AvailabilityGroupItem): number => {
  if (isOpen(one) !== isOpen(other)) return isOpen(one) ? -1 : 1;
  return (one.startTimestamp - other.startTimestamp) * (isOpen(one) ? 1 : -1);
};

const styles = StyleSheet.create({ fill: { flex: 1 } });

export default OverviewView;
