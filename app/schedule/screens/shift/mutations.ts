/*
 * Five GraphQL documents whose selections decide what Relay can update once an answer arrives.
 * `unreleaseShift` returns the shift's `id` with `isReleased`, so Relay merges the new value into
 * the record it already holds under that id. The two cancel mutations bring back only a
 * `deletedId`.
 */
import { graphql } from "react-relay";

// Mutations that answer or withdraw requests for a shift. All of them go to the server.

export const unreleaseShiftMutation = graphql`
  mutation ShiftDetailsContent_unreleaseShift_Mutation($input: ReleaseShiftInput!) {
    unreleaseShift(input: $input) {
      scheduleShift {
        id
        isReleased
      }
    }
  }
`;

export const cancelShiftTradeMutation = graphql`
  mutation ShiftDetailsContent_cancelShiftTrade_Mutation($input: CancelShiftTradeInput!) {
    cancelShiftTrade(input: $input) {
      deletedId
    }
  }
`;

/**
 * `mask: false` inlines the fragment's fields into this mutation's own generated type, so they can
 * be read without `useFragment`.
 */
export const rejectShiftTradeMutation = graphql`
  mutation ShiftDetailsContent_rejectShiftTrade_Mutation($input: ShiftTradeInput!) {
    rejectShiftTrade(input: $input) {
      scheduleShiftTrade {
        ...shift_tradeState @relay(mask: false)
      }
    }
  }
`;

export const acceptShiftTradeMutation = graphql`
  mutation ShiftDetailsContent_acceptShiftTrade_Mutation($input: ShiftTradeInput!) {
    acceptShiftTrade(input: $input) {
      scheduleShiftTrade {
        ...shift_tradeState @relay(mask: false)
      }
    }
  }
`;

export const cancelShiftPickupMutation = graphql`
  mutation ShiftDetailsContent_cancelShiftPickup_Mutation($input: CancelShiftPickupInput!) {
    cancelShiftPickup(input: $input) {
      deletedId
    }
  }
`;
