/*
 * Adds a file to a folder of the information library: it finds the folder, works out the next
 * place in it, then keeps the file and links it to the folder in one saveWithFiles call. The link
 * copies its category and its shareAll from the folder.
 */
import { GraphQLError } from "graphql";
import { FILE_TYPES } from "../../core/constants";
import { saveWithFiles } from "../../database/withCapturedFiles";
import type { CreateInformationFileInput } from "../schema/inputs";
import { getMutationResolver, type MutationResolvers, requireId } from "./mutation";

/** Puts a file at the end of a folder of the information library. */
const createInformationFile = getMutationResolver<CreateInformationFileInput>(
  async (input, context, connection) => {
    const id = requireId("InformationSubcategory", input.subcategoryId);
    const folder = await connection
      .getRepository("InformationSubcategory")
      .findOne({ where: { id, active: 1 } });
    // A folder that is not active counts as missing, and this is settled before the file is
    // touched.
    if (!folder) throw new GraphQLError("There is no such folder");
    const links = connection.getRepository("InformationFile");
    // The highest sortOrder comes first. If it is 4, the new link gets 5; in an empty folder -1 +
    // 1 gives 0.
    const [last] = await links.find({ where: { informationId: id }, order: { sortOrder: "DESC" }, limit: 1 });
    const { companyId, locationId } = context;

    const companyFile = await saveWithFiles(connection, context, [links], async (keep) => {
      const { name, width, height, thumbId, fileExtension } = input;
      const file = await keep({
        path: input.local,
        fileExtension,
        type: FILE_TYPES.INFORMATION,
        values: { name, width: rounded(width), height: rounded(height), thumbId },
      });
      links.create({
        informationId: id,
        categoryId: folder.categoryId,
        fileId: file.id,
        companyId,
        locationId,
        shareAll: folder.shareAll,
        sortOrder: (last?.sortOrder ?? -1) + 1,
      });
      return file;
    });
    return { companyFile };
  },
);

/**
 * Null, undefined and 0 pass through unrounded; 12.6 becomes 13.
 */
const rounded = (length: number | null | undefined) => length && Math.round(length);

export const fileMutations = { createInformationFile } satisfies MutationResolvers;
