import { getContextInfo } from "../../core/context";
import { getFullPath } from "../../database/paths";
import { column, common, type Read, reference, type TypeMapping } from "../execution/mapping";

/** Whether the file is there yet is for the screen to find out. */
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
      thumbnail: reference("thumbId"),
    },
  },
} satisfies Record<string, TypeMapping>;
