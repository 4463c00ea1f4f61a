import { graphql } from "react-relay";
import { localEnvironment } from "../graphql/client/environments";
import { fetchQueryData } from "../graphql/client/fetchQueryData";
import type { Person } from "../state/auth/person";
import type { readPersonQuery } from "./__generated__/readPersonQuery.graphql";

const personQuery = graphql`
  query readPersonQuery($id: ID!) {
    person(id: $id) {
      id
      firstName
      lastName
      language
      preferredLanguage
      isCompanyAdmin
      isContentGroupAdmin
      profilePic {
        id
        thumbnail {
          id
          fileURI
        }
      }
      roles {
        id
        name
        employeeTimeout
        isDeviceAdmin
        isLocationAdmin
        isLogbookAdmin
        isSchedulingAdmin
        isSensorAdmin
        useForScheduling
        sensorsPermissions {
          view
          addOrReplaceDevices
          renameDevices
          turnOffAlerts
          editAlerts
          editMaps
        }
      }
    }
  }
`;

/** A person as they are signed in, from the location's data. `id` is a global id. */
export const readPerson = async (id: string): Promise<Person | null> => {
  const data = await fetchQueryData<readPersonQuery>(localEnvironment, personQuery, { id });
  const person = data?.person;
  return person ? { ...person, roles: person.roles?.filter((role) => role != null) } : null;
};
