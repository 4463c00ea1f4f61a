import { Button } from "../../components";
import { useFileAddress } from "../../components/useFileAddress";
import { t } from "../../core/translator";
import { links } from "../../platform/links";
import type { ViewerProps } from "./types";

/** For another program, where people have one. */
export const SaveFileButton = ({ fileInfo, uri }: Pick<ViewerProps, "fileInfo" | "uri">) => {
  const address = useFileAddress(uri, () => {});
  const { saveFile } = links;
  if (!saveFile || !address) return null;
  const name = `${fileInfo.name ?? t("File")}.${fileInfo.fileExtension}`;
  return (
    <Button icon="download" onPress={() => saveFile(address, name)}>
      {t("Save file")}
    </Button>
  );
};
