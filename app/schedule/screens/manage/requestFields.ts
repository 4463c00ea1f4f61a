/*
 * Declares three GraphQL fragments that build on one another: an event contains trades, and both
 * contain persons. Spread unmasked, their fields can be read directly by whoever spreads them, and
 * `requestRows.ts` takes its type for events from the last one.
 */
import { graphql } from "react-relay";

// The fields of requests that screens show. Spread them with `@relay(mask: false)`.

graphql`
  fragment requestFields_person on Person {
    id
    firstName
    lastName
    profilePic {
      id
      fileURI
      thumbnail {
        id
        fileURI
      }
    }
  }
`;

// `requestedShift` tells the two kinds of trade apart: with it the rows show a swap, without it a
// pickup.
graphql`
  fragment requestFields_trade on ScheduleShiftTrade {
    id
    status
    originalShiftOwner {
      ...requestFields_person @relay(mask: false)
    }
    requestedShiftOwner {
      ...requestFields_person @relay(mask: false)
    }
    scheduleShift {
      id
      parentId
      startTimestamp
      endTimestamp
    }
    requestedShift {
      id
      parentId
      startTimestamp
      endTimestamp
    }
  }
`;

// Requests sit in different places: on `scheduleShift` as a swap or pickups, or in a field of
// their own. `rowsOf` reads each of these places.
graphql`
  fragment requestFields_event on ScheduleEvent {
    type
    submitTimestamp
    scheduleShift {
      id
      parentId
      startTimestamp
      endTimestamp
      swapRequest {
        ...requestFields_trade @relay(mask: false)
      }
      pickUpRequests {
        id
        status
        requestedShiftOwner {
          ...requestFields_person @relay(mask: false)
        }
      }
    }
    scheduleShiftTrade {
      ...requestFields_trade @relay(mask: false)
    }
    scheduleAvailability {
      id
      type
      status
      submitTimestamp
      startTimestamp
      endTimestamp
      person {
        ...requestFields_person @relay(mask: false)
      }
    }
    scheduleAvailabilityGroup {
      id
      status
      startTimestamp
      endTimestamp
      person {
        ...requestFields_person @relay(mask: false)
      }
    }
    scheduleAvailabilityException {
      id
      status
      startTimestamp
      endTimestamp
      person {
        ...requestFields_person @relay(mask: false)
      }
    }
  }
`;
