import { useMemo } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { type Query, useLiveQuery } from "../graphql/client";
import { selectAuthedPersonId, selectLoggedInPersonRoles } from "../state/auth/personAuth";
import type { FilesGraphQuery } from "./__generated__/FilesGraphQuery.graphql";
import { buildTree, type FileNode, type FolderNode } from "./tree";

interface FilesGraph {
  readonly query: Query<unknown>;
  /** Undefined until it was read. */
  readonly graph: FolderNode | undefined;
  /** Files that the signed-in person has starred. */
  readonly favoriteFiles: readonly FileNode[];
}

const NOTHING: readonly FileNode[] = [];

/**
 * Reads the part of the library that the signed-in person may see. Pop-ups call it too, instead of getting the tree as
 * a prop, so that they follow a change of the person.
 */
export const useFilesGraph = (): FilesGraph => {
  const personId = useSelector(selectAuthedPersonId);
  const roles = useSelector(selectLoggedInPersonRoles);
  const query = useLiveQuery<FilesGraphQuery>(
    graphql`
      query FilesGraphQuery(
        $categoriesFilter: InformationCategoriesFilter
        $mode: ModeInput!
        $personId: ID!
      ) {
        person(id: $personId) {
          favoriteFiles {
            id
            name
            fileURI
            downloadTimestamp
            html
            fileExtension
            isActive
            thumbnail {
              id
              fileURI
            }
          }
          id
        }
        informationCategories(filter: $categoriesFilter, mode: $mode) {
          id
          name
          isActive
          subcategories(filter: $categoriesFilter) {
            id
            name
            files {
              id
              name
              fileURI
              downloadTimestamp
              html
              fileExtension
              thumbnail {
                id
                fileURI
              }
            }
          }
        }
      }
    `,
    { categoriesFilter: { roleIds: roles.map(({ id }) => id) }, personId: personId ?? "" },
  );
  const categories = query.data?.informationCategories;
  const favoriteFiles = query.data?.person?.favoriteFiles ?? NOTHING;
  const graph = useMemo(
    () => categories && buildTree(categories, favoriteFiles),
    [categories, favoriteFiles],
  );
  return { query, graph: graph ?? undefined, favoriteFiles };
};
