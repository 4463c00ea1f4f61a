/*
 * Reads the active e-mails of one work order from the server and shapes them in two ways: as a
 * list of addresses to choose from, and as rows that tell who sent what to whom. The hook gives
 * null until there is an answer, while the two plain functions need a list, so a caller deals with
 * null before it calls them.
 */
import { graphql } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import type { Named } from "../../../core/text/names";
import { getConnectionNodes, type Query, useQuery } from "../../../graphql/client";
import type { EmailWorkOrderQuery } from "./__generated__/EmailWorkOrderQuery.graphql";

const query = graphql`
  query EmailWorkOrderQuery($filter: AllInstanceManualFilter, $mode: ModeInput) {
    allInstanceManualEmails(filter: $filter, mode: $mode) {
      edges {
        node {
          id
          createTimestamp
          sentByPerson {
            id
            firstName
            lastName
          }
          emailAddresses
        }
      }
    }
  }
`;

interface SentEmail {
  readonly id: string;
  readonly createTimestamp?: number | null;
  readonly sentByPerson?: Named | null;
  readonly emailAddresses?: readonly string[] | null;
}

interface EmailHistory {
  readonly query: Query<unknown>;
  /** Null until the server has answered. */
  readonly emails: readonly SentEmail[] | null;
}

/** The e-mails with which people have sent a work order. */
export const useEmailHistory = (instanceId: string): EmailHistory => {
  const { isAuthed } = useAuth();
  const result = useQuery<EmailWorkOrderQuery>(
    query,
    { filter: { instanceIds: [instanceId], isActive: true } },
    { online: true, skip: !isAuthed },
  );
  // Passes a missing answer on as null, so that a caller can tell it from an answer without
  // e-mails.
  return { query: result, emails: result.data && getConnectionNodes(result.data.allInstanceManualEmails) };
};

/** All recipients, each one once. */
export const getEmailOptions = (emails: readonly SentEmail[]): readonly string[] => {
  const addresses = emails.flatMap(({ emailAddresses }) => emailAddresses ?? []);
  // Lower-cases before the Set compares, since it would keep two spellings of one address: "B",
  // "a" and "b" become "a" and "b".
  return [...new Set(addresses.map((address) => address.toLowerCase()))].toSorted();
};

export interface SentTo {
  /**
   * Belongs to the e-mail, not to the row: three recipients give three rows with the same id, so
   * it is no unique key by itself.
   */
  readonly id: string;
  readonly emailAddress: string;
  /**
   * Zero when the e-mail has no timestamp, which puts its rows behind the dated ones.
   */
  readonly sendTimestamp: number;
  readonly sender: Named | null | undefined;
}

/** A row for each recipient, the latest first. */
export const getHistoryRows = (emails: readonly SentEmail[]): readonly SentTo[] =>
  emails
    .flatMap(({ id, createTimestamp, sentByPerson, emailAddresses }) =>
      (emailAddresses ?? []).map((emailAddress) => ({
        id,
        emailAddress,
        sendTimestamp: createTimestamp ?? 0,
        sender: sentByPerson,
      })),
    )
    .toSorted((a, b) => b.sendTimestamp - a.sendTimestamp);
