/*
 * Turns the demo content for the information library, the support articles and the external links
 * into rows. writeLibrary walks from category to folder to document, so that each row can carry
 * the ids of those above it. Rows go to the given writer, while documents without inline HTML go
 * to the given upload. writeLinks works on the database directly, as its rows depend on the
 * server's address. Ids are derived from names, so no id has to be looked up.
 */
import { FILE_TYPES, webPages } from "../../app/core/constants";
import { idOf } from "../../app/core/uuid";
import {
  ExternalLinks,
  File,
  InformationCategory,
  InformationFile,
  InformationSubcategory,
  InformationSubcategoryHasGroup,
  PersonHasFile,
  SupportArticle,
} from "../../app/database/entities";
import type { LocationDatabase } from "../data/locationDatabase";
import {
  documentIdOf,
  externalLinks,
  favorites,
  folderIdOf,
  library,
  supportArticles,
} from "./content/library";
import { writeHtmlPage } from "./htmlPage";
import { companyId, personIdOf, roleIdOf } from "./location";
import { renew, type Writer } from "./rows";
import type { Upload } from "./uploads";

export function writeLibrary(write: Writer, upload: Upload, now: number): void {
  const common = { companyId, active: 1, createTime: now, updateTime: now };
  for (const category of library) {
    const categoryId = idOf("library category", category.name);
    write(InformationCategory, { id: categoryId, name: category.name, ...common });
    for (const { title, roles, documents } of category.folders) {
      const informationId = folderIdOf(category.name, title);
      // Without `roles` a folder is shared with everyone. Any array, even an empty one, sets
      // shareAll to 0, and access then rests on the group rows written next.
      write(InformationSubcategory, {
        id: informationId,
        categoryId,
        title,
        shareAll: roles ? 0 : 1,
        ...common,
      });
      for (const role of roles ?? [])
        write(InformationSubcategoryHasGroup, {
          id: idOf("library access", informationId, role),
          informationId,
          groupId: roleIdOf(role),
          ...common,
        });
      documents.forEach((document, sortOrder) => {
        const { name } = document;
        // The name has to be unique within its folder: the ids of the file, its library entry and
        // its favorites all build on this one.
        const fileId = documentIdOf(category.name, title, name);
        const file = { id: fileId, name, type: FILE_TYPES.INFORMATION, isThumb: 0, isPrivate: 0 };
        // Inline HTML is stored in the row itself and counts as uploaded at once. For other
        // documents, document.write() runs here and its result is handed to `upload` with the
        // file's columns.
        if ("html" in document)
          write(File, { ...file, html: document.html, fileExtension: "html", uploaded: 1, ...common });
        else upload({ ...file, ...document.size, fileExtension: document.fileExtension }, document.write());
        write(InformationFile, {
          id: idOf("library document", fileId),
          informationId,
          categoryId,
          fileId,
          sortOrder,
          shareAll: roles ? 0 : 1,
          ...common,
        });
        // Looked up by the document's name alone, so documents of the same name in different
        // folders share their favorites.
        for (const person of favorites[name] ?? [])
          write(PersonHasFile, {
            id: idOf("favorite", fileId, person),
            fileId,
            personId: personIdOf(person),
            ...common,
          });
      });
    }
  }
  // All translations of an article share its id, so only id and locale together tell the rows
  // apart.
  for (const { id, tags, texts } of supportArticles)
    for (const [locale, text] of Object.entries(texts))
      write(SupportArticle, {
        id,
        locale,
        name: text.name,
        tags: tags.join(),
        // The article itself as an address, so that it opens without any other server.
        url: `data:text/html;charset=utf-8,${encodeURIComponent(writeHtmlPage(text))}`,
        createTime: now,
        updateTime: now,
      });
}

/** Written anew at each start: the links lead to this server, whose address may have changed. */
export function writeLinks(database: LocationDatabase, address: string, now: number): void {
  for (const { name, page, iconName } of externalLinks) {
    const uri = `${address}${webPages}/${page}`;
    // The id depends on the name alone: a new address changes the uri but not the link's identity.
    renew(database, ExternalLinks, { id: idOf("link", name), name, iconName, uri, companyId }, now);
  }
}
