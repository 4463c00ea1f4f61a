import { graphql } from "relay-runtime";

/** Has another device of the location print labels. For the server alone. */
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
