import { graphql } from "react-relay";
import { toGlobalId } from "../core/globalId";
import { onlineEnvironment } from "../graphql/client/environments";
import { fetchQueryData } from "../graphql/client/fetchQueryData";
import type { withURIResolver_online_Query } from "./__generated__/withURIResolver_online_Query.graphql";

const onlineFileQuery = graphql`
  query withURIResolver_online_Query($id: ID!) {
    companyFile(id: $id) {
      id
      fileURI
    }
  }
`;

/** Asks the server for a file's address. Null when it doesn't know the file. Fails when the server can't be reached. */
export const fetchFileAddress = async (fileId: string): Promise<string | null> => {
  const data = await fetchQueryData<withURIResolver_online_Query>(onlineEnvironment, onlineFileQuery, {
    id: toGlobalId("CompanyFile", fileId),
  });
  return data?.companyFile?.fileURI ?? null;
};
