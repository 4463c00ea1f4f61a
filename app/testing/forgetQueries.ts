import { createOperationDescriptor, getRequest } from "relay-runtime";
import { localEnvironment } from "../graphql/client/environments";
import { personQuery } from "../graphql/client/testPerson";

/** Has the record store drop what no screen shows, as after many others. */
export const forgetQueries = (): void => {
  for (let count = 0; count < 25; count += 1) {
    const query = createOperationDescriptor(getRequest(personQuery), { id: `person ${count}` });
    localEnvironment.retain(query).dispose();
  }
};
