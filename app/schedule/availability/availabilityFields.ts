/*
 * Declares the GraphQL fields that a week of availability, an exception to it and the person
 * asking are read from. Group and exception share the fragment of a range, so a field added there
 * reaches both. Unmasked spreads make the fields part of the data itself, which plain functions
 * can read without a hook.
 */
import { graphql } from "react-relay";

// What `requests.ts` reads. Spread them with `@relay(mask: false)`.

graphql`
  fragment availabilityFields_range on ScheduleAvailability {
    id
    type
    reason
    locations {
      id
      name
    }
    repetition {
      daysOfTheWeek
      repetitionTimes {
        id
        startTime
        timeToEnd
        timeToEndScale
      }
    }
  }
`;

// If the inner spread were masked, `scheduleAvailabilities` would give no hours to read.
graphql`
  fragment availabilityFields_group on ScheduleAvailabilityGroup {
    id
    status
    startTimestamp
    endTimestamp
    approver {
      id
      firstName
      lastName
    }
    approverReason
    approvedTimestamp
    scheduleAvailabilities {
      ...availabilityFields_range @relay(mask: false)
    }
  }
`;

// `intervalAmount` becomes the number of weeks between repeats, or 1 if it is missing.
graphql`
  fragment availabilityFields_exception on ScheduleAvailabilityException {
    id
    status
    startTimestamp
    endTimestamp
    intervalAmount
    approver {
      id
      firstName
      lastName
    }
    approverReason
    approvedTimestamp
    scheduleAvailabilities {
      ...availabilityFields_range @relay(mask: false)
    }
  }
`;

/** The person who asks a manager, with what `PersonCard` shows. */
graphql`
  fragment availabilityFields_requester on Person {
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
    phoneNumbers {
      id
      number
      isActive
      isPrimary
    }
  }
`;
