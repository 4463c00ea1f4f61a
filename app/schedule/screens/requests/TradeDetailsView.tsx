/*
 * Shows a trade to either of its two people and lets them answer it or take it back. RequestFrame
 * receives the query's result and hands the trade to a scrolling part and to a footer below it.
 * Both parts call useOwnSide, which turns asker and coworker into "yours" and "theirs", so one
 * layout serves both people. An answer goes through useAnswer, which leaves the screen after
 * success, while taking back runs through useTakingBack and its dialog.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import type { GraphQLTaggedNode } from "relay-runtime";
import { Heading, Text } from "../../../components";
import { PromoButton } from "../../../components/PromoButton";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";
import { useQuery, useSave } from "../../../graphql/client";
import { explainFailure } from "../../../graphql/client/explainFailure";
import { useParams } from "../../../router";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { ReasonDisplay } from "../../components/ReasonDisplay";
import { RequestFrame } from "../../components/RequestFrame";
import { REQUEST_TYPE, ScheduleEventRequestStatusType as Status } from "../../enums";
import { getSeenTimes } from "../../model/seenTimes";
import { rawToFormattedShift } from "../../model/shifts";
import { getShiftsOfTrade, isPerson, isRequestPending } from "../../model/shiftStatus";
import { useAnimatedRouter } from "../../router";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import type { ShiftDetailsContent_acceptShiftTrade_Mutation } from "../shift/__generated__/ShiftDetailsContent_acceptShiftTrade_Mutation.graphql";
import { getDecision } from "../shift/getRequestStatus";
import { acceptShiftTradeMutation, rejectShiftTradeMutation } from "../shift/mutations";
import { useTakingBack } from "../shift/useTakingBack";
import type {
  TradeDetailsView_online_Query,
  TradeDetailsView_online_Query$data,
} from "./__generated__/TradeDetailsView_online_Query.graphql";
import { RequestedShiftCard } from "./RequestedShiftCard";
import { RequestFooter } from "./RequestFooter";
import { RequestSubtitle } from "./RequestSubtitle";
import { getTradeNotice } from "./requestTexts";

/**
 * The fragment is unmasked, so its fields are part of the query's own type. That lets plain
 * functions such as getShiftsOfTrade read the trade without a fragment hook.
 */
const query = graphql`
  query TradeDetailsView_online_Query($id: ID!) {
    scheduleShiftTrade(id: $id) {
      ...shift_trade @relay(mask: false)
    }
  }
`;

/** A trade for the two people in it: one has asked, and the other one answers here. */
const TradeDetailsView = () => {
  const { id = "" } = useParams<"id">();
  const { goBackUp } = useAnimatedRouter();
  const result = useQuery<TradeDetailsView_online_Query>(query, { id });
  const title = t("Trade request");
  return (
    <RequestFrame
      title={title}
      leftIcon="close"
      leftIconAccessibilityLabel={t("Close request view")}
      onLeftIconPress={goBackUp}
      query={result}
      data={result.data?.scheduleShiftTrade}
    >
      {(trade, scrollProps) => (
        <View style={styles.fill}>
          <ScrollView {...scrollProps}>
            <ScheduleContentWrapper>
              <TradeDetails title={title} trade={trade} />
            </ScheduleContentWrapper>
          </ScrollView>
          <TradeAnswer trade={trade} />
        </View>
      )}
    </RequestFrame>
  );
};
export default TradeDetailsView;

/**
 * The trade without null, as the children of RequestFrame get it. Everything below relies on that
 * and checks just the fields inside.
 */
type Trade = NonNullable<TradeDetailsView_online_Query$data["scheduleShiftTrade"]>;

/** The trade from the side of the signed-in person. */
const useOwnSide = (trade: Trade) => {
  const { originalShiftOwner, requestedShiftOwner } = trade;
  const personId = useSelector(selectAuthedPersonId);
  // Whoever isn't the asker is treated as the coworker; there is no third case for somebody
  // outside the trade.
  const isAsker = isPerson(originalShiftOwner, personId);
  // The pair comes in a fixed order, the asker's shift first and the coworker's second. Either may
  // be missing, which becomes null below and a notice in place of the card.
  const [askersShift, coworkersShift] = getShiftsOfTrade(trade);
  // If Ben asked Ana, the pair is Ben's shift and Ana's shift. Ben keeps that order, while for Ana
  // it is turned round, so that "own" is hers.
  const [own, other] = isAsker ? [askersShift, coworkersShift] : [coworkersShift, askersShift];
  return {
    isAsker,
    coworkerFirstName: (isAsker ? requestedShiftOwner : originalShiftOwner)?.firstName ?? "",
    yourShift: own ? rawToFormattedShift(own, personId) : null,
    shiftToTradeOrPickUp: other ? rawToFormattedShift(other, personId) : null,
  };
};

const TradeDetails = ({ title, trade }: { readonly title: string; readonly trade: Trade }) => {
  const { yourShift, shiftToTradeOrPickUp, coworkerFirstName } = useOwnSide(trade);
  const { requestedReason, originalShiftOwner, status } = trade;
  // A decision's text takes the place of the subtitle, because the subtitle tells what the trade
  // would change and that is no longer open.
  const decision = getDecision(status);
  return (
    <>
      <View style={styles.titles}>
        <Heading variant="h4">{title}</Heading>
        {decision ? (
          <Text variant="h6">{decision.content}</Text>
        ) : (
          <RequestSubtitle
            requestType={REQUEST_TYPE.TRADE}
            yourShift={yourShift}
            shiftToTradeOrPickUp={shiftToTradeOrPickUp}
          />
        )}
      </View>
      <View style={styles.section}>
        <Heading level={2} variant="subtitle1">
          {t("Your shift")}
        </Heading>
        <RequestedShiftCard shift={yourShift} />
      </View>
      <View style={styles.section}>
        <Heading level={2} variant="subtitle1">
          {t("%{coworkerFirstName}'s shift", { coworkerFirstName })}
        </Heading>
        <RequestedShiftCard shift={shiftToTradeOrPickUp} />
      </View>
      {!!requestedReason && (
        <ReasonDisplay submitterName={originalShiftOwner?.firstName} submitterReason={requestedReason} />
      )}
    </>
  );
};

/** Accepts or rejects the trade. After a refusal the screen stays, and shows the reason. */
const useAnswer = (
  { id, scheduleShift, requestedShift }: Trade,
  mutation: GraphQLTaggedNode,
  done: string,
) => {
  // Called once for each of the two answers, so each has its own isSaving and its button can show
  // its own spinner.
  const { goBackUp } = useAnimatedRouter();
  return useSave(
    async (commit) => {
      // Has to be awaited: if it throws, the lines below are skipped, so a refused answer is
      // neither announced as done nor closes the screen. The type is that of the accepting
      // mutation, but it serves the rejecting one too, as both are sent with just the trade's id.
      // The times of both shifts go along as this person saw them.
      await commit<ShiftDetailsContent_acceptShiftTrade_Mutation>({
        mutation,
        variables: { id },
        seen: { seenTimes: getSeenTimes(scheduleShift, requestedShift) },
        online: true,
      });
      SnackbarManager.show(done);
      goBackUp();
    },
    { event: "TRADE_NOT_ANSWERED", text: explainFailure(t("Server error")) },
  );
};

const TradeAnswer = ({ trade }: { readonly trade: Trade }) => {
  const { goBackUp } = useAnimatedRouter();
  const { isAsker, coworkerFirstName, yourShift } = useOwnSide(trade);
  const { status } = trade;
  const rejection = useAnswer(trade, rejectShiftTradeMutation, t("Trade request rejected"));
  const acceptance = useAnswer(trade, acceptShiftTradeMutation, t("Trade request accepted"));
  // Either answer on its way blocks both buttons, so a trade can't be accepted while its rejection
  // is still being saved.
  const disabled = rejection.isSaving || acceptance.isSaving;
  // This hook has to stay above the early return below, since React needs the same hooks in the
  // same order on every render. The empty id covers a shift that is gone.
  const takingBack = useTakingBack(
    { id: yourShift?.id ?? "", swapRequest: trade, coworkerFirstName },
    goBackUp,
  );
  // While the trade waits for a manager, both people have agreed and either can just withdraw.
  // While it waits for the coworker, the asker can just withdraw, and the coworker gets Reject and
  // Accept.
  const canOnlyCancel =
    status === Status.PENDING_APPROVAL || (status === Status.PENDING_ACCEPTANCE && isAsker);
  // A trade that was settled in the meantime loses the whole footer, including the notice and the
  // dialog for taking back.
  if (!isRequestPending(trade)) return null;
  return (
    <RequestFooter notice={getTradeNotice()}>
      {canOnlyCancel ? (
        <PromoButton outlined label={t("Cancel trade")} onPress={() => takingBack.ask("cancelTrade")} />
      ) : (
        <>
          <PromoButton
            outlined
            label={t("Reject")}
            leftIconName="close"
            loading={rejection.isSaving}
            disabled={disabled}
            onPress={() => void rejection.save()}
            style={styles.button}
          />
          <PromoButton
            label={t("Accept")}
            leftIconName="check"
            loading={acceptance.isSaving}
            disabled={disabled}
            onPress={() => void acceptance.save()}
            style={styles.button}
          />
        </>
      )}
      {takingBack.dialog}
    </RequestFooter>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1, minHeight: 0 },
  titles: { gap: 4 },
  section: { gap: 8 },
  button: { flex: 1 },
});
