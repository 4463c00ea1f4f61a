/*
 * Turns a request for a shift into one of three Relay mutations and hands it to the `commit` that
 * the caller supplies. The request type alone decides which mutation runs and which shift it
 * names. Trades and pickups also pass on seen times taken from the shifts involved, which a drop
 * does not. The promise of `commit` is returned as it is, so a rejection reaches the caller.
 */
import { graphql } from "react-relay";
import type { Commit } from "../../../graphql/client";
import { REQUEST_TYPE, type RequestType } from "../../enums";
import type { FormattedShift } from "../../model/records";
import { getSeenTimes } from "../../model/seenTimes";
import type { RequestView_pickupShift_Mutation } from "./__generated__/RequestView_pickupShift_Mutation.graphql";
import type { RequestView_releaseShift_Mutation } from "./__generated__/RequestView_releaseShift_Mutation.graphql";
import type { RequestView_tradeShift_Mutation } from "./__generated__/RequestView_tradeShift_Mutation.graphql";

/**
 * Relay merges the answer into the stored record with the same `id`, so components that read
 * `isReleased` from it update without another query.
 */
const releaseShiftMutation = graphql`
  mutation RequestView_releaseShift_Mutation($input: ReleaseShiftInput!) {
    releaseShift(input: $input) {
      scheduleShift {
        id
        isReleased
      }
    }
  }
`;
const tradeShiftMutation = graphql`
  mutation RequestView_tradeShift_Mutation($input: TradeShiftInput!) {
    tradeShift(input: $input) {
      scheduleShiftTrade {
        ...shift_trade @relay(mask: false)
      }
    }
  }
`;
const pickupShiftMutation = graphql`
  mutation RequestView_pickupShift_Mutation($input: PickupShiftInput!) {
    pickupShift(input: $input) {
      scheduleShiftTrade {
        ...shift_tradeState @relay(mask: false)
      }
    }
  }
`;

/**
 * Either shift may be null, since a drop needs only `yourShift` and a pickup only `coworkerShift`.
 * The caller has to make sure beforehand that the needed ones are there, as `submit` in
 * `useShiftRequest` does.
 */
interface ShiftRequest {
  readonly requestType: RequestType;
  readonly yourShift: FormattedShift | null;
  readonly coworkerShift: FormattedShift | null;
  readonly reason: string;
}

/** Drops name the shift by its own id, the other requests by its `parentId`. */
export const sendRequest = (
  commit: Commit,
  { requestType, yourShift, coworkerShift, reason }: ShiftRequest,
): Promise<unknown> => {
  switch (requestType) {
    case REQUEST_TYPE.DROP:
      return commit<RequestView_releaseShift_Mutation>({
        mutation: releaseShiftMutation,
        variables: { id: yourShift?.id ?? "", requestedReason: reason },
        online: true,
      });
    // Here `scheduleShiftParentId` is the person's own shift, while in a pickup the same field
    // names the coworker's.
    case REQUEST_TYPE.TRADE:
      return commit<RequestView_tradeShift_Mutation>({
        mutation: tradeShiftMutation,
        variables: {
          scheduleShiftParentId: yourShift?.parentId ?? "",
          requestedShiftParentId: coworkerShift?.parentId ?? "",
          requestedReason: reason,
        },
        seen: { seenTimes: getSeenTimes(yourShift, coworkerShift) },
        online: true,
      });
    // The reason is not sent, so `useShiftRequest` does not validate one for pickups.
    case REQUEST_TYPE.PICKUP:
      return commit<RequestView_pickupShift_Mutation>({
        mutation: pickupShiftMutation,
        variables: { scheduleShiftParentId: coworkerShift?.parentId ?? "" },
        seen: { seenTimes: getSeenTimes(coworkerShift) },
        online: true,
      });
  }
};
