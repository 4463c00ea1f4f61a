import { graphql } from "react-relay";

/** What the screens show of a request for time off. Spread it with `@relay(mask: false)`. */
graphql`
  fragment timeOffFields_request on ScheduleAvailability {
    id
    type
    status
    isApproved
    allDay
    startTimestamp
    endTimestamp
    reason
    approvedTimestamp
    approverReason
    approver {
      id
      firstName
      lastName
    }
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
