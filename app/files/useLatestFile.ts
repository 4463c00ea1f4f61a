import { graphql } from "react-relay";
import { useLiveQuery } from "../graphql/client";
import type { LatestFileQuery } from "./__generated__/LatestFileQuery.graphql";
import type { FileInfo } from "./fileInfo";
import { checkIsRemoteURI } from "./fileReference";

/**
 * The file as its row has it now: it may change while it stands open. Null until that is read. One that was read from the
 * server stays as it is.
 */
export const useLatestFile = (file: FileInfo): FileInfo | null => {
  const isRemote = !file.id || checkIsRemoteURI(file.fileURI);
  const { data, loading } = useLiveQuery<LatestFileQuery>(
    graphql`
      query LatestFileQuery($id: ID!) {
        companyFile(id: $id) {
          id
          name
          fileExtension
          fileURI
          downloadTimestamp
          html
        }
      }
    `,
    { id: file.id ?? "" },
    { skip: isRemote },
  );
  if (!data && loading && !isRemote) return null;
  if (!data?.companyFile) return file;
  const { name, fileExtension, ...content } = data.companyFile;
  return {
    ...file,
    ...content,
    name: name ?? file.name,
    fileExtension: fileExtension ?? file.fileExtension,
  };
};
