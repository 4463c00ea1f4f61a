import { graphql } from "react-relay";

/** Person, time and place of a shift. */
graphql`
  fragment shift_times on ScheduleShift {
    id
    parentId
    person {
      id
      firstName
      lastName
    }
    role {
      id
      name
    }
    stations {
      id
      name
    }
    location {
      id
      name
    }
    startTimestamp
    endTimestamp
    isReleased
    isVolume
    currentHours
    projectedHours
    publishedTimestamp
  }
`;

/** The people and the status of a trade. */
graphql`
  fragment shift_tradeState on ScheduleShiftTrade {
    id
    type
    status
    tradeAccepted
    isApproved
    isActive
    originalShiftOwner {
      id
      firstName
      lastName
    }
    requestedShiftOwner {
      id
      firstName
      lastName
    }
  }
`;

graphql`
  fragment shift_trade on ScheduleShiftTrade {
    ...shift_tradeState @relay(mask: false)
    requestedReason
    scheduleShift {
      ...shift_times @relay(mask: false)
    }
    requestedShift {
      ...shift_times @relay(mask: false)
    }
  }
`;

/** All that cards and the rules of the schedule read of a shift. Spread it with `@relay(mask: false)`. */
graphql`
  fragment shift_fields on ScheduleShift {
    ...shift_times @relay(mask: false)
    person {
      isActive
    }
    swapRequest {
      ...shift_trade @relay(mask: false)
    }
    pickUpRequests {
      id
      status
      requestedReason
      requestedShiftOwner {
        id
      }
    }
    lastTradeRequest {
      ...shift_trade @relay(mask: false)
    }
    lastTradeRequestStatus
  }
`;

/** How to reach whoever works a shift. Spread it with `@relay(mask: false)`. */
graphql`
  fragment shift_contact on Person {
    id
    firstName
    lastName
    roles {
      id
    }
    emails {
      id
      email
      isActive
      isPrimary
    }
    phoneNumbers {
      id
      number
      isActive
      isPrimary
    }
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
