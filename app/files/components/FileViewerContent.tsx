import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { Loader } from "../../components";
import { t } from "../../core/translator";
import { useLiveQuery } from "../../graphql/client";
import { selectIsDeviceOnline } from "../../state/syncInfo";
import type { FileInfo } from "../fileInfo";
import type { FileViewerContentQuery } from "./__generated__/FileViewerContentQuery.graphql";
import { Viewer } from "./Viewer";
import { ViewerMessage } from "./ViewerMessage";

interface Props {
  readonly file: FileInfo;
}

/** One file that has a place to itself. Shows it as soon as it has come. */
export const FileViewerContent = ({ file }: Props) => {
  const isOnline = useSelector(selectIsDeviceOnline);
  const { data } = useLiveQuery<FileViewerContentQuery>(
    graphql`
      query FileViewerContentQuery($id: ID!) {
        companyFile(id: $id) {
          id
          fileURI
          html
        }
      }
    `,
    { id: file.id ?? "" },
    { skip: Boolean(file.fileURI || file.html) || !file.id },
  );
  const latest = { ...file, ...data?.companyFile };
  if (latest.fileURI || latest.html)
    return <Viewer explains fileInfo={latest} uri={latest.fileURI && `file://${latest.fileURI}`} />;
  return isOnline ? (
    <ViewerMessage
      icon={<Loader containerStyle={{ flexGrow: 0 }} />}
      title={t("Download in progress.")}
      description={t("File will display when download is complete.")}
    />
  ) : (
    <ViewerMessage
      title={t("Download paused.")}
      description={t("Download will resume when this device is connected to the internet.")}
    />
  );
};
