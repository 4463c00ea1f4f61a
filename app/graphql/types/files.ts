import { getContextInfo } from "../../core/context";
import { getFullPath } from "../../database/paths";
import { column, common, type Read, reference, type TypeMapping } from "../execution/mapping";

/** The file's path on this device. Whether the file has arrived is for the screen to find out. */
const pathOnDevice: Read = (name) => {
  const { locationId } = getContextInfo();
  return name && locationId ? getFullPath(String(name), locationId) : null;
};

export const fileTypes = {
  CompanyFile: {
    table: "File",
    fields: {
      ...common,
      fileURI: column("local", pathOnDevice),
      isUploaded: column("uploaded"),
      downloadTimestamp: column("downloaded"),
      thumbnail: reference("thumbId"),
    },
  },
} satisfies Record<string, TypeMapping>;
