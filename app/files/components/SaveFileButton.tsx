import { Button } from "../../components";
import { useFileAddress } from "../../components/useFileAddress";
import { t } from "../../core/translator";
import { links } from "../../platform/links";
import { getFileName } from "../fileInfo";
import type { ViewerProps } from "./types";

/** Saves the file to open it in another program, where people can do that. */
export const SaveFileButton = ({ fileInfo, uri }: Pick<ViewerProps, "fileInfo" | "uri">) => {
  const address = useFileAddress(uri, () => {});
  const { saveFile } = links;
  if (!saveFile || !address) return null;
  return (
    <Button icon="download" onPress={() => saveFile(address, getFileName(fileInfo))}>
      {t("Save file")}
    </Button>
  );
};
