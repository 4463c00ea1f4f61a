/*
 * Shows the page on which a person asks for time off, reads a request, changes it or takes it
 * back. The address decides how it starts: without a request id the empty form appears at once,
 * with one the request is queried and the copy from the navigation state fills the wait. Both ways
 * lead to TimeOffForm, which keeps the mode, while useTimeOffForm holds what was entered and does
 * the sending. Menu and footer change the mode through one function, and the footer's submit and
 * delete go to the hook.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Heading, Text, useAppTheme } from "../../../components";
import { MenuButton } from "../../../components/Menu";
import { useFirstMissing } from "../../../components/useFirstMissing";
import { useUnsaved } from "../../../components/useUnsaved";
import { t } from "../../../core/translator";
import { RecordPage, useQuery } from "../../../graphql/client";
import { selectAuthedPersonId, selectIsSchedulingAdminAndUp } from "../../../state/auth/personAuth";
import { selectDaysBeforeTimeOff } from "../../../state/settings/selectors";
import { ActingAs } from "../../components/ActingAs";
import { FadingAppBarView } from "../../components/FadingAppBarView";
import { LocationSelector } from "../../components/LocationSelector";
import { QuickReasonResponseChips } from "../../components/QuickReasonResponseChips";
import { ReasonInput } from "../../components/ReasonInput";
import { RequestLocations } from "../../components/RequestLocations";
import { SomethingWentWrong } from "../../components/SomethingWentWrong";
import { StatusCard } from "../../components/StatusCard";
import { StillScheduled } from "../../components/StillScheduled";
import { ScheduleEventRequestStatusType } from "../../enums";
import { getMinStartTimestamp, getStoreWeekStartsOn } from "../../model/companyRules";
import { useProxyPersonId } from "../../proxyMode";
import { useAnimatedRouter } from "../../router";
import { formatRawAvailabilitiesData, type TimeOffRequest } from "../../timeOff/requests";
import { getTimeOffQuickReasonOptions, getTimeOffReason } from "../../timeOff/texts";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import type { TimeOffRequestView_online_Query } from "./__generated__/TimeOffRequestView_online_Query.graphql";
import { EarlierRequests } from "./EarlierRequests";
import { RequestTimeframeInputSection } from "./RequestTimeframeInputSection";
import { TimeOffRequestFooter } from "./TimeOffRequestFooter";
import { type TimeOffMode, useTimeOffForm } from "./useTimeOffForm";

/**
 * The fragment is unmasked, so formatRawAvailabilitiesData can read its fields straight from the
 * result.
 */
const query = graphql`
  query TimeOffRequestView_online_Query($id: ID!) {
    scheduleAvailability(id: $id) {
      ...timeOffFields_request @relay(mask: false)
    }
  }
`;

/** Asks for time off, or shows a request for it. */
const TimeOffRequestView = () => {
  const theme = useAppTheme();
  const { goBackLeft, location } = useAnimatedRouter();
  const id = new URLSearchParams(location.search).get("tradeRequestId");
  // The request as the list had it, to show something at once. Somebody may have decided on it since.
  const { timeOffRequest } = (location.state ?? {}) as { readonly timeOffRequest?: TimeOffRequest };
  // Without an id the query is skipped, and the empty string merely fills the variable. The return
  // for a new request has to stay below this line, because hooks must run in the same order on
  // every render.
  const result = useQuery<TimeOffRequestView_online_Query>(query, { id: id ?? "" }, { skip: id === null });
  if (id === null) return <TimeOffForm />;
  const found = result.data?.scheduleAvailability;
  // The formatter works on lists, so the request goes in as a list of one. Before the answer the
  // list is empty and latest is undefined.
  const [latest] = formatRawAvailabilitiesData(found ? [found] : [], theme);
  // Gone means that an answer came with neither the request nor an error. The page then gets null
  // and not the list's copy, which would keep a deleted request on screen. While the query loads,
  // or after it failed without data, the copy stays.
  const isGone = result.data !== null && !found && !result.error;
  return (
    <RecordPage
      title={TITLES.show()}
      parent={goBackLeft}
      parentLabel={t("Close")}
      parentIcon="close"
      isOnServer
      query={result}
      data={latest ?? (isGone ? null : timeOffRequest)}
      empty={<SomethingWentWrong header={t("This request is not there any more.")} caption="" />}
      failed={<SomethingWentWrong caption={t("Unable to load the request.")} retry={result.retry} />}
    >
      {(request) => <TimeOffForm request={request} />}
    </RecordPage>
  );
};
export default TimeOffRequestView;

/**
 * Functions, so that t runs when a title is drawn and not when the module loads. The Record type
 * makes a new mode without a title a type error.
 */
const TITLES: Readonly<Record<TimeOffMode, () => string>> = {
  create: () => t("Request time off"),
  show: () => t("Time off request"),
  edit: () => t("Edit time off request"),
  delete: () => t("Delete time off request"),
};

const TimeOffForm = ({ request }: { readonly request?: TimeOffRequest }) => {
  const { goBackLeft } = useAnimatedRouter();
  const proxyModeForPersonId = useProxyPersonId();
  const ownPersonId = useSelector(selectAuthedPersonId);
  // In proxy mode the shifts that StillScheduled looks up have to be those of the person acted
  // for, not the manager's own.
  const personId = proxyModeForPersonId ?? ownPersonId;
  const isManager = useSelector(selectIsSchedulingAdminAndUp);
  const daysBeforeTimeOff = useSelector(selectDaysBeforeTimeOff);
  const weekStartsOn = useSelector(getStoreWeekStartsOn);
  // The request counts on the first render only. When a fresher one reaches this form later,
  // somebody who has begun to edit stays in edit mode.
  const [mode, setMode] = useState<TimeOffMode>(request ? "show" : "create");
  const form = useTimeOffForm(request, mode);
  // The keys of form.missing, days and reason, are also the names given to refOf below, and the
  // two have to match. Until the first try to send, missing is null.
  const { list, refOf, bringIntoView } = useFirstMissing(form.missing);
  useUnsaved(form.isChanged);

  const quickReasons = getTimeOffQuickReasonOptions();
  // In the other two modes the days get no onChange and the reason is plain text, so a deletion
  // leaves nothing but the locations to choose.
  const isEntering = mode === "create" || mode === "edit";
  // Both are null in an untouched new form. The shift lookup below waits until both are there and
  // in order, so it isn't asked about an empty or reversed span.
  const { start, end } = form.frame;
  const isDenied = request?.status === ScheduleEventRequestStatusType.DENIED;
  // A new form has no request, so the comparison with false fails and there is no menu. A denied
  // request has its Edit and Delete in the footer instead, and a finished one offers neither
  // place.
  const hasMenu = mode === "show" && request?.isFinished === false && !isDenied;
  // Menu and footer both come through here. Times and a reason that were already entered survive
  // the change of mode, since the reset touches the locations alone.
  const begin = (next: TimeOffMode) => {
    // Each mode offers other locations, so what was chosen before can't stay.
    form.reset();
    setMode(next);
  };
  return (
    <View style={styles.fill}>
      <FadingAppBarView
        title={TITLES[mode]()}
        leftIcon="close"
        leftIconAccessibilityLabel={t("Close")}
        onLeftIconPress={goBackLeft}
        rightItem={
          hasMenu && (
            <MenuButton
              accessibilityLabel={t("Time off request menu")}
              options={[
                { text: t("Edit"), iconName: "pencil", onPress: () => begin("edit") },
                { text: t("Delete"), iconName: "trash-can-outline", onPress: () => begin("delete") },
              ]}
            />
          )
        }
        render={({ scrollProps }) => (
          <ScrollView ref={list} {...scrollProps} keyboardShouldPersistTaps="handled">
            <ScheduleContentWrapper>
              <Heading variant="h4">{TITLES[mode]()}</Heading>
              {proxyModeForPersonId !== undefined && <ActingAs personId={proxyModeForPersonId} />}
              {request && (
                <StatusCard
                  status={request.status}
                  approverName={request.approver?.firstName}
                  timeOfDecision={request.approvedTimestamp}
                />
              )}
              {mode === "show" ? (
                <RequestLocations locations={request?.locations} />
              ) : (
                <LocationSelector
                  title={mode === "delete" ? t("Delete it for") : t("Locations")}
                  userSchedulingLocations={form.offered}
                  selected={form.locationIds}
                  onChange={form.setLocationIds}
                />
              )}
              <RequestTimeframeInputSection
                ref={refOf("days")}
                isHighlighted={form.missing?.days}
                {...form.frame}
                onChange={isEntering ? form.setFrame : undefined}
                earliestStart={getMinStartTimestamp(daysBeforeTimeOff, isManager, weekStartsOn)}
              />
              {isEntering && <EarlierRequests {...form.frame} requestId={request?.scheduleAvailabilityId} />}
              {isEntering && personId && start !== null && end !== null && start < end && (
                <StillScheduled
                  personId={personId}
                  startTimestamp={start}
                  endTimestamp={end}
                  locationIds={form.locationIds}
                />
              )}
              {isEntering ? (
                <View ref={refOf("reason")} style={styles.reason}>
                  <ReasonInput
                    value={form.reason}
                    onChange={form.setReason}
                    placeholder={t("Why do you need time off?")}
                    error={form.missing?.reason}
                  />
                  {/* Shown only while they replace nothing that somebody has typed. */}
                  {["", ...quickReasons].includes(form.reason) && (
                    <QuickReasonResponseChips options={quickReasons} onChipPress={form.setReason} />
                  )}
                </View>
              ) : (
                request && <Reasons request={request} />
              )}
            </ScheduleContentWrapper>
          </ScrollView>
        )}
      />
      <TimeOffRequestFooter
        isCreatingNewRequest={mode === "create"}
        isEditMode={mode === "edit"}
        isDeleteMode={mode === "delete"}
        isDenied={isDenied}
        isExpired={request?.isFinished === true}
        isSubmitting={form.isSubmitting}
        onSubmit={() => {
          // The submission isn't awaited, because it may wait long for the answer to a question or
          // for the server. It marks the form as tried before its first await, so that update is
          // already requested when the scroll to the first missing field is asked for.
          void form.submit();
          bringIntoView();
        }}
        onDelete={form.withdraw}
        onEditMode={() => begin("edit")}
        onDeleteMode={() => begin("delete")}
      />
    </View>
  );
};

const Reasons = ({ request }: { readonly request: TimeOffRequest }) => {
  const { person, submitterReason, approver, approverReason } = request;
  // Both sides' reasons go into one text. When it is empty, the heading is left out along with it.
  const text = getTimeOffReason({ submitter: person, submitterReason, approver, approverReason });
  return (
    text !== "" && (
      <View>
        <Text variant="subtitle1">{t("Reason")}</Text>
        <Text>{text}</Text>
      </View>
    )
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  reason: { gap: 8 },
});
