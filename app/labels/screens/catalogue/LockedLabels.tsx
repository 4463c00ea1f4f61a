/*
 * Offers a login row to people who aren't signed in when signing in could bring more results. It
 * looks for categories that match the search text but aren't shared with all, and one match is
 * enough.
 */
import { graphql } from "react-relay";
import { useAuth } from "../../../auth/components/AuthProvider";
import { LoginRow } from "../../../auth/components/LoginRow";
import { t } from "../../../core/translator";
import { useLatestAnswer, useLiveQuery } from "../../../graphql/client";
import type { LockedLabelsQuery } from "./__generated__/LockedLabelsQuery.graphql";

/**
 * Only ids are fetched, as it matters just whether there is such a category.
 */
const query = graphql`
  query LockedLabelsQuery($filter: LabelCategoriesFilter, $mode: ModeInput!) {
    labelCategories(filter: $filter, mode: $mode) {
      id
    }
  }
`;

/** Asks for a sign-in where a search would also find labels of a category that isn't for everybody. */
export const LockedLabels = ({ search }: { readonly search: string }) => {
  const { isAuthed } = useAuth();
  const filter = { productName: search, isShareAll: false };
  const answer = useLatestAnswer(useLiveQuery<LockedLabelsQuery>(query, { filter }, { skip: isAuthed }));
  return answer?.labelCategories?.length ? <LoginRow title={t("Log in")} /> : null;
};
