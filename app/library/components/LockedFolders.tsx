/*
 * Sends the search text to the server for people who aren't signed in, limited to what has
 * `isShareAll` false, and shows a login row if anything comes back.
 */
import { graphql } from "react-relay";
import { useAuth } from "../../auth/components/AuthProvider";
import { LoginRow } from "../../auth/components/LoginRow";
import { t } from "../../core/translator";
import { useLatestAnswer, useLiveQuery } from "../../graphql/client";
import type { LockedFoldersQuery } from "./__generated__/LockedFoldersQuery.graphql";

const query = graphql`
  query LockedFoldersQuery($filter: InformationSubcategoriesFilter, $mode: ModeInput) {
    informationSubcategories(filter: $filter, mode: $mode) {
      id
    }
  }
`;

/** Asks for a sign-in where a search would also find folders or documents that aren't for everybody. */
export const LockedFolders = ({ search }: { readonly search: string }) => {
  const { isAuthed } = useAuth();
  const filter = { search, isShareAll: false };
  const answer = useLatestAnswer(useLiveQuery<LockedFoldersQuery>(query, { filter }, { skip: isAuthed }));
  // No answer yet, a null list and an empty list are all falsy here and show nothing. The query
  // asks for ids alone, since only their number counts.
  return answer?.informationSubcategories?.length ? <LoginRow title={t("Log in")} /> : null;
};
