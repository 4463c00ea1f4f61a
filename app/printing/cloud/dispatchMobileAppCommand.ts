import { graphql } from "relay-runtime";

/** Has another device of the location print labels. Only the server carries out this mutation. */
export const dispatchMobileAppCommand = graphql`
  mutation LabelPrintingProvider_DispatchPrintJobMutation($input: PrintLabelsInput!) {
    printLabels(input: $input) {
      succeeded
      errorMessage
      mobileAppCommand {
        id
        targetDevice {
          name
          id
        }
        location {
          name
          id
        }
        data
        errorCode
        completionTimestamp
      }
    }
  }
`;
