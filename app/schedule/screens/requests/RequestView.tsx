/*
 * Shows the form for a drop, a trade or a pickup and submits it. The outer view takes the request
 * type from the route and up to two shift ids from the query string, loads those shifts and passes
 * them on as a preselection. RequestForm hands them to useShiftRequest, which holds the chosen
 * shifts, the reason and what is still missing. The form draws the sections that the type needs,
 * and its button submits through the same hook.
 */
import { ScrollView, type ScrollViewProps, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Heading, useAppTheme, useDynamicStyleSheet } from "../../../components";
import { PromoButton } from "../../../components/PromoButton";
import { useFirstMissing } from "../../../components/useFirstMissing";
import { useUnsaved } from "../../../components/useUnsaved";
import { t } from "../../../core/translator";
import { useQuery } from "../../../graphql/client";
import { useParams } from "../../../router";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { cardSheet } from "../../components/cardSheet";
import { ReasonInput } from "../../components/ReasonInput";
import { RequestFrame } from "../../components/RequestFrame";
import { REQUEST_TYPE, type RequestType } from "../../enums";
import { rawToFormattedShift } from "../../model/shifts";
import { useAnimatedRouter } from "../../router";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import { WeekHours } from "../shift/RequestStatus";
import type { RequestView_online_Query } from "./__generated__/RequestView_online_Query.graphql";
import { RequestFooter } from "./RequestFooter";
import { RequestSubtitle } from "./RequestSubtitle";
import { getCoworkerShiftTitle, getRequestTexts } from "./requestTexts";
import { ShiftSelectionArea } from "./ShiftSelectionArea";
import { type RequestShifts, useShiftRequest } from "./useShiftRequest";
import { useShowSchedule } from "./useShowSchedule";

const query = graphql`
  query RequestView_online_Query(
    $myShiftId: ID!
    $coworkerShiftId: ID!
    $fetchMyShift: Boolean!
    $fetchCoworkerShift: Boolean!
  ) {
    myShift: scheduleShift(parentId: $myShiftId) @include(if: $fetchMyShift) {
      ...shift_fields @relay(mask: false)
    }
    coworkerShift: scheduleShift(parentId: $coworkerShiftId) @include(if: $fetchCoworkerShift) {
      ...shift_fields @relay(mask: false)
    }
  }
`;

/** The form with which people ask to drop a shift, to trade it for a coworker's, or to pick one up. */
const RequestView = () => {
  const { requestType } = useParams() as { readonly requestType: RequestType };
  const { goBackUp, location } = useAnimatedRouter();
  const personId = useSelector(selectAuthedPersonId);
  const address = new URLSearchParams(location.search);
  const myShiftId = address.get("myShiftId") ?? "";
  const coworkerShiftId = address.get("coworkerShiftId") ?? "";
  // Both ids are required variables, so an absent one is sent as an empty string. Its flag is then
  // false and the query leaves that shift out, so a form that opens without shifts asks for none.
  const result = useQuery<RequestView_online_Query>(query, {
    myShiftId,
    coworkerShiftId,
    fetchMyShift: myShiftId !== "",
    fetchCoworkerShift: coworkerShiftId !== "",
  });
  const { myShift, coworkerShift } = result.data ?? {};
  // A shift that was not asked for or not found becomes null, which the form treats as not chosen
  // yet.
  const shifts = {
    yourShift: myShift ? rawToFormattedShift(myShift, personId) : null,
    coworkerShift: coworkerShift ? rawToFormattedShift(coworkerShift, personId) : null,
  };
  // A pickup needs the shift that it began with. For other requests people can choose one here.
  const isGone = requestType === REQUEST_TYPE.PICKUP && !coworkerShift;
  // The object with the shifts counts as data even if both are null, so a drop or trade can open
  // with nothing chosen. Null is passed before there is an answer, and for a pickup whose shift is
  // not in the answer, for which goneText is meant.
  return (
    <RequestFrame
      title={getRequestTexts(requestType).title}
      leftIcon="close"
      leftIconAccessibilityLabel={t("Close request view")}
      onLeftIconPress={goBackUp}
      query={result}
      data={result.data && !isGone ? shifts : null}
      goneText={t("This shift is not there any more.")}
    >
      {(preselected, scrollProps) => (
        <RequestForm requestType={requestType} preselected={preselected} scrollProps={scrollProps} />
      )}
    </RequestFrame>
  );
};
export default RequestView;

interface Props {
  readonly requestType: RequestType;
  /**
   * Where the form begins. Later choices live in useShiftRequest and do not come back through this
   * prop.
   */
  readonly preselected: RequestShifts;
  readonly scrollProps: Pick<ScrollViewProps, "onScroll" | "scrollEventThrottle">;
}

const RequestForm = ({ requestType, preselected, scrollProps }: Props) => {
  const { colors } = useAppTheme();
  const { told } = useDynamicStyleSheet(cardSheet);
  const showSchedule = useShowSchedule();
  // The single source for what the form shows: the shifts drawn below are those of the hook, not
  // the preselected ones.
  const request = useShiftRequest(requestType, preselected);
  const { yourShift, coworkerShift, missing, isSubmitting } = request;
  // The names given to refOf below are the keys of missing, which lets the first missing section
  // be found and scrolled to. A new section needs the same key in both places.
  const { list, refOf, bringIntoView } = useFirstMissing(missing);
  useUnsaved(request.isChanged);
  const { title, notice } = getRequestTexts(requestType);
  const isPickup = requestType === REQUEST_TYPE.PICKUP;
  // May be undefined, either without a shift or for a shift that nobody owns. The press to see the
  // schedule then does nothing.
  const coworker = coworkerShift?.person;
  // A drop shows the own shift and the reason. A pickup shows the coworker's shift and, if
  // projectedHours is known, the hours of the week, even when they are 0. Other types show both
  // shifts and the reason.
  return (
    <View style={styles.fill}>
      <ScrollView ref={list} {...scrollProps} keyboardShouldPersistTaps="handled">
        <ScheduleContentWrapper>
          <View style={styles.titles}>
            <Heading variant="h4">{title}</Heading>
            <RequestSubtitle
              requestType={requestType}
              yourShift={yourShift}
              shiftToTradeOrPickUp={coworkerShift}
            />
          </View>
          {!isPickup && (
            <ShiftSelectionArea
              ref={refOf("yourShift")}
              title={t("Your shift")}
              shift={yourShift}
              isHighlighted={missing?.yourShift ?? false}
              onSelectAShiftPress={request.chooseOwn}
              onAlreadySelectedShiftPress={() => void request.view("yourShift")}
            />
          )}
          {requestType !== REQUEST_TYPE.DROP && (
            <ShiftSelectionArea
              ref={refOf("coworkerShift")}
              title={getCoworkerShiftTitle(coworkerShift)}
              shift={coworkerShift}
              isHighlighted={missing?.coworkerShift ?? false}
              onSelectAShiftPress={request.chooseCoworkers}
              onAlreadySelectedShiftPress={() => void request.view("coworkerShift")}
              onSeeAllPress={() => coworker && showSchedule(coworker)}
            />
          )}
          {isPickup ? (
            coworkerShift?.projectedHours != null && (
              <View style={told}>
                <WeekHours shift={coworkerShift} />
              </View>
            )
          ) : (
            <View ref={refOf("reason")}>
              <ReasonInput value={request.reason} onChange={request.setReason} error={missing?.reason} />
            </View>
          )}
        </ScheduleContentWrapper>
      </ScrollView>
      <RequestFooter notice={notice}>
        <PromoButton
          label={t("Submit request")}
          buttonColor={colors.green500}
          loading={isSubmitting}
          disabled={isSubmitting}
          onPress={() => {
            // The handler does not check the form itself: submit runs on each press, and
            // bringIntoView follows whether or not something is missing. While a request is being
            // sent the button is disabled, so a second press does not submit again.
            request.submit();
            bringIntoView();
          }}
          style={styles.fill}
        />
      </RequestFooter>
    </View>
  );
};

/**
 * The fill style serves both the whole column and the submit button, so a change to it affects
 * both.
 */
const styles = StyleSheet.create({
  fill: { flex: 1, minHeight: 0 },
  titles: { gap: 4 },
});
