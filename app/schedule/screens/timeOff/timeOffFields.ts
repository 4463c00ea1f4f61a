import { graphql } from "react-relay";

/** A manager's decision. Spread both fragments with `@relay(mask: false)`. */
graphql`
  fragment timeOffFields_decision on ScheduleAvailability {
    id
    status
    isApproved
    approvedTimestamp
    approverReason
    approver {
      id
      firstName
      lastName
    }
  }
`;

/** What the screens show of a request for time off. */
graphql`
  fragment timeOffFields_request on ScheduleAvailability {
    ...timeOffFields_decision @relay(mask: false)
    type
    allDay
    startTimestamp
    endTimestamp
    reason
    person {
      id
      firstName
      lastName
    }
    locations {
      id
      name
    }
  }
`;
