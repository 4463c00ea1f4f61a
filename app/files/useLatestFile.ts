import { graphql } from "react-relay";
import { useLiveQuery } from "../graphql/client";
import type { LatestFileQuery } from "./__generated__/LatestFileQuery.graphql";
import type { FileInfo } from "./fileInfo";

/** The file as its row has it now: it may change while it stands open. */
export const useLatestFile = (file: FileInfo): FileInfo => {
  const { data } = useLiveQuery<LatestFileQuery>(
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
    { skip: !file.id },
  );
  if (!data?.companyFile) return file;
  const { name, fileExtension, ...content } = data.companyFile;
  return {
    ...file,
    ...content,
    name: name ?? file.name,
    fileExtension: fileExtension ?? file.fileExtension,
  };
};
