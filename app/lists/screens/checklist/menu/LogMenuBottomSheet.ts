import { graphql } from "react-relay";

export const query = graphql`
  query LogMenuBottomSheetQuery($instanceId: ID!) {
    listInstance(id: $instanceId) {
      id
      itemResults {
        id
        resultDouble
        itemTemplate {
          id
          type
        }
      }
      workflowInstance {
        id
        status
        endTimestamp
        lastValue
        product {
          id
        }
        sensorDevice {
          id
        }
        workflow {
          id
          name
          isClosed
          states {
            id
            type
          }
          parent {
            id
          }
        }
      }
    }
  }
`;

export const startWorkflowMutation = graphql`
  mutation LogMenuBottomSheetQuery_duplicateWorkflow_Mutation($input: CreateWorkflowInstanceInput!) {
    createWorkflowInstance(input: $input) {
      workflowInstance {
        id
      }
    }
  }
`;

export const stopWorkflowInstanceMutation = graphql`
  mutation LogMenuBottomSheet_stopWorkflowInstance_Mutation($input: StopWorkflowInstanceInput!) {
    stopWorkflowInstance(input: $input) {
      workflowInstance {
        id
      }
    }
  }
`;

export const deleteWorkflowMutation = graphql`
  mutation LogMenuBottomSheet_deleteWorkflow_Mutation($input: DeleteWorkflowInstanceInput!) {
    deleteWorkflowInstance(input: $input) {
      workflowInstanceId
    }
  }
`;
