import { graphql } from "react-relay";
import { localEnvironment } from "../graphql/client/environments";
import { fetchQueryData } from "../graphql/client/fetchQueryData";
import type { Person } from "../state/auth/person";
import type { readPersonQuery } from "./__generated__/readPersonQuery.graphql";

export const personQuery = graphql`
  query readPersonQuery($id: ID!) {
    person(id: $id) {
      id
      firstName
      lastName
      isActive
      language
      preferredLanguage
      isCompanyAdmin
      isContentGroupAdmin
      profilePic {
        id
        fileURI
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

/** The person in the form in which the store has them. Null for somebody who has left the location. */
export const findPerson = (data: readPersonQuery["response"] | null | undefined): Person | null => {
  if (!data?.person) return null;
  const { isActive, ...person } = data.person;
  return isActive === false ? null : { ...person, roles: person.roles?.filter((role) => role != null) };
};

/** Reads a person from the location's data. `id` is a global id. */
export const readPerson = async (id: string): Promise<Person | null> =>
  findPerson(await fetchQueryData<readPersonQuery>(localEnvironment, personQuery, { id }));
