import { createContext, type ReactNode, useContext, useEffect, useMemo, useState } from "react";
import { graphql } from "react-relay";
import { type Query, useLiveQuery } from "../graphql/client";
import type { EmployeesContextQuery } from "./__generated__/EmployeesContextQuery.graphql";

const employeesQuery = graphql`
  query EmployeesContextQuery($mode: ModeInput, $order: OrderPeopleInput) {
    people(mode: $mode, sortOrder: $order) {
      id
      firstName
      lastName
      pin
      language
      preferredLanguage
      isActive
      roles {
        id
        name
        isLogbookAdmin
      }
      profilePic {
        id
        fileURI
        thumbnail {
          id
          fileURI
        }
      }
    }
  }
`;

type People = NonNullable<EmployeesContextQuery["response"]["people"]>;
/** Somebody who works at the location. `id` is a global id. */
export type Employee = People[number];

interface Employees {
  /** Sorted by first name. Null until they were read, or if that failed. */
  readonly employees: People | null;
  readonly query: Query<unknown>;
}

interface Context extends Employees {
  /** Starts reading. Called by the first screen that needs people, so that the start of the app is not slowed down. */
  readonly want: () => void;
}

const nothing = (): void => {};
const EmployeesContext = createContext<Context>({
  employees: null,
  query: { data: null, loading: false, error: null, offline: false, retry: nothing },
  want: nothing,
});

const VARIABLES = { order: { orderBy: "firstName", orderDirection: "ASC" } };

/** Reads the people of the location once, for all screens inside. */
export const EmployeesContextProvider = ({ children }: { readonly children: ReactNode }) => {
  const [isWanted, setIsWanted] = useState(false);
  const query = useLiveQuery<EmployeesContextQuery>(employeesQuery, VARIABLES, { skip: !isWanted });
  const value = useMemo(
    () => ({ employees: query.data?.people ?? null, query, want: () => setIsWanted(true) }),
    [query],
  );
  return <EmployeesContext value={value}>{children}</EmployeesContext>;
};

/** Also returns the query, to tell "there is nobody" from "could not be read". */
export const useEmployeesQuery = (): Employees => {
  const context = useContext(EmployeesContext);
  const { want } = context;
  useEffect(() => want(), [want]);
  return context;
};

export const useEmployees = (): People | null => useEmployeesQuery().employees;
