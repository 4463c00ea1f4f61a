import { FILE_TYPES } from "../../app/core/constants";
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
import { externalLinks, favorites, library, supportArticles } from "./content/library";
import { companyId, personIdOf, roleIdOf } from "./location";
import { idOf, type Writer } from "./rows";

export function writeLibrary(write: Writer, now: number): void {
  const common = { companyId, active: 1, createTime: now, updateTime: now };
  for (const category of library) {
    const categoryId = idOf("library category", category.name);
    write(InformationCategory, { id: categoryId, name: category.name, ...common });
    for (const { title, roles, documents } of category.folders) {
      const informationId = idOf("library folder", category.name, title);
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
      documents.forEach(({ name, html }, sortOrder) => {
        const fileId = idOf("document", informationId, name);
        write(File, {
          id: fileId,
          name,
          html,
          fileExtension: "html",
          type: FILE_TYPES.INFORMATION,
          uploaded: 1,
          isThumb: 0,
          isPrivate: 0,
          ...common,
        });
        write(InformationFile, {
          id: idOf("library document", fileId),
          informationId,
          categoryId,
          fileId,
          sortOrder,
          shareAll: roles ? 0 : 1,
          ...common,
        });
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
  for (const link of externalLinks) write(ExternalLinks, { id: idOf("link", link.name), ...link, ...common });
  for (const { id, tags, texts } of supportArticles)
    for (const [locale, { name, html }] of Object.entries(texts))
      write(SupportArticle, {
        id,
        locale,
        name,
        tags: tags.join(),
        // The whole page, so that it opens without any other server.
        url: `data:text/html;charset=utf-8,${encodeURIComponent(html)}`,
        createTime: now,
        updateTime: now,
      });
}
