/*
 * Holds the GraphQL operations for starting a process: the products with their processes, a check
 * whether given processes are closed, and the mutation that creates the instance.
 */
import { graphql } from "react-relay";

/**
 * The default process comes without isClosed and states, so whoever needs those has to look it up
 * by id among allowedWorkflows.
 */
export const query = graphql`
  query StartTimeTempLogQuery(
    $mode: ModeInput!
    $productFilter: ProductsFilter!
    $productSortOrder: OrderProductsInput
  ) {
    products(mode: $mode, filter: $productFilter, sortOrder: $productSortOrder) {
      id
      name
      allowedWorkflows {
        id
        name
        description
        isClosed
        unit {
          id
          name
        }
        states {
          id
          parentItemTemplate {
            id
            sensorEnabled
          }
        }
      }
      defaultWorkflow {
        id
        name
        description
        unit {
          id
          name
        }
      }
    }
  }
`;

export const closedQuery = graphql`
  query StartTimeTempLogQuery_closed_Query($filter: WorkflowsFilter!) {
    workflows(filter: $filter) {
      id
      isClosed
    }
  }
`;

/**
 * Returns the id of the new instance, which is needed to show the process that was started.
 */
export const startWorkflow = graphql`
  mutation StartTimeTempLogQuery_startWorkflow_Mutation($input: CreateWorkflowInstanceInput!) {
    createWorkflowInstance(input: $input) {
      workflowInstance {
        id
      }
    }
  }
`;
