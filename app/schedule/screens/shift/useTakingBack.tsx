/*
 * Turns a chosen action into a question and sends the matching mutation only after the person
 * confirms it. `ask` builds a `Question` from the shift as it is at that moment, with its texts,
 * the request's id and a `send` function, and keeps it in state, which opens the dialog.
 * Submitting passes that question to `save`, which sends, announces success and tells the caller.
 * The caller has to render the returned `dialog`, or `ask` has no visible effect.
 */
import { type ReactNode, useState } from "react";
import { useSelector } from "react-redux";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";
import { type Commit, useSave } from "../../../graphql/client";
import { explainFailure } from "../../../graphql/client/explainFailure";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { RequestWidgetDialog } from "../../components/RequestWidgetDialog";
import { getCoworkerName } from "../../components/shiftLooks";
import type { FormattedShift } from "../../model/records";
import { isPerson } from "../../model/shiftStatus";
import type { ShiftDetailsContent_cancelShiftPickup_Mutation } from "./__generated__/ShiftDetailsContent_cancelShiftPickup_Mutation.graphql";
import type { ShiftDetailsContent_cancelShiftTrade_Mutation } from "./__generated__/ShiftDetailsContent_cancelShiftTrade_Mutation.graphql";
import type { ShiftDetailsContent_rejectShiftTrade_Mutation } from "./__generated__/ShiftDetailsContent_rejectShiftTrade_Mutation.graphql";
import type { ShiftDetailsContent_unreleaseShift_Mutation } from "./__generated__/ShiftDetailsContent_unreleaseShift_Mutation.graphql";
import { findOwnPickup, type RequestAction } from "./getRequestStatus";
import {
  cancelShiftPickupMutation,
  cancelShiftTradeMutation,
  rejectShiftTradeMutation,
  unreleaseShiftMutation,
} from "./mutations";

interface Question {
  readonly description: string;
  readonly submitButtonText: string;
  readonly cancelButtonText: string;
  /** Shown once the request is withdrawn. */
  readonly done: string;
  /**
   * Gets `commit` only when the question is submitted, so building a question sends nothing.
   */
  readonly send: (commit: Commit) => Promise<unknown>;
}

/**
 * `Extract` keeps only names that `RequestAction` really has. If one is renamed there, it drops
 * out here and its `case` below no longer compiles.
 */
type TakenBack = Extract<RequestAction, "cancelDrop" | "cancelPickup" | "cancelTrade">;

type RequestedShift = Pick<FormattedShift, "id" | "swapRequest" | "pickUpRequests" | "coworkerFirstName">;

/**
 * The switch has no default because its cases cover all of `TakenBack`. An action added to that
 * type makes the compiler complain about a missing return value until it gets a case.
 */
const getQuestion = (action: TakenBack, shift: RequestedShift, personId: string | undefined): Question => {
  switch (action) {
    case "cancelDrop":
      return {
        description: t("Do you want to cancel your shift drop request?"),
        submitButtonText: t("Cancel drop"),
        cancelButtonText: t("Don't cancel"),
        done: t("Drop request canceled"),
        // The variables are the bare fields of the input. The mutation itself declares a single
        // `$input`, so the wrapping is left to `commit`.
        send: (commit) =>
          commit<ShiftDetailsContent_unreleaseShift_Mutation>({
            mutation: unreleaseShiftMutation,
            variables: { id: shift.id },
            online: true,
          }),
      };
    case "cancelPickup": {
      // Several people may have asked for the same shift, so the id is that of this person's own
      // request. It is looked up when the question is built and stays the same until it is sent.
      const scheduleShiftTradeId = findOwnPickup(shift, personId)?.id ?? "";
      return {
        description: t("Do you want to cancel your shift pickup request?"),
        submitButtonText: t("Cancel pickup"),
        cancelButtonText: t("Don't cancel"),
        done: t("Shift pickup request canceled"),
        send: (commit) =>
          commit<ShiftDetailsContent_cancelShiftPickup_Mutation>({
            mutation: cancelShiftPickupMutation,
            variables: { scheduleShiftTradeId },
            online: true,
          }),
      };
    }
    case "cancelTrade": {
      // Both mutations of this case get the same trade id, but under different names: canceling
      // wants `scheduleShiftTradeId`, rejecting wants `id`. If Ana asked Ben for the trade, Ana's
      // confirmation cancels it and Ben's rejects it.
      const { id = "", originalShiftOwner } = shift.swapRequest ?? {};
      return {
        description: t("Do you want to cancel your shift trade request with %{coworkerFirstName}?", {
          coworkerFirstName: getCoworkerName(shift),
        }),
        submitButtonText: t("Cancel trade"),
        cancelButtonText: t("Don't cancel"),
        done: t("Trade request canceled"),
        // Both people see the trade, but only the one who asked can cancel it. The other one rejects it.
        send: (commit) =>
          isPerson(originalShiftOwner, personId)
            ? commit<ShiftDetailsContent_cancelShiftTrade_Mutation>({
                mutation: cancelShiftTradeMutation,
                variables: { scheduleShiftTradeId: id },
                online: true,
              })
            : commit<ShiftDetailsContent_rejectShiftTrade_Mutation>({
                mutation: rejectShiftTradeMutation,
                variables: { id },
                online: true,
              }),
      };
    }
  }
};

/** Withdraws a drop, pickup or trade, once the person has confirmed it in `dialog`. */
export const useTakingBack = (shift: RequestedShift, onTakenBack?: () => void) => {
  const personId = useSelector(selectAuthedPersonId);
  // Null means that no question is open. The question is the dialog's only state, so its texts and
  // its action can't get out of step.
  const [question, setQuestion] = useState<Question | null>(null);
  const { save } = useSave(
    async (commit, { send, done }: Question) => {
      // Has to be awaited before the rest: if it rejects, neither the success message nor
      // `onTakenBack` is reached, and a refused request isn't reported as withdrawn.
      await send(commit);
      SnackbarManager.show(done);
      onTakenBack?.();
    },
    { event: "SHIFT_REQUEST_NOT_TAKEN_BACK", text: explainFailure(t("Server error")), isTap: true },
  );

  const dialog: ReactNode = (
    <RequestWidgetDialog
      open={question !== null}
      description={question?.description ?? ""}
      submitButtonText={question?.submitButtonText}
      cancelButtonText={question?.cancelButtonText}
      onCancel={() => setQuestion(null)}
      onSubmit={async () => {
        // `question` is the one from the render in which submit was pressed, even if the state
        // changes during the wait. The comparison below is by identity, and each `ask` creates a
        // new object, so asking about the same action again also counts as another question.
        if (question) await save(question);
        // The person may have closed the question meanwhile and opened another one, which has to stay.
        setQuestion((latest) => (latest === question ? null : latest));
      }}
    />
  );
  return { ask: (action: TakenBack) => setQuestion(getQuestion(action, shift, personId)), dialog };
};
