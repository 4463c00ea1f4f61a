import { matchesSearch } from "../../../core/text/search";
import { getTexts } from "../../../listEngine/kit/texts";

interface Template {
  readonly title?: string | null;
  readonly localizedTitles?: Parameters<typeof getTexts>[1];
  readonly listFolder?: { readonly id: string } | null;
}

interface Folder {
  readonly id: string;
  readonly parentListFolder?: { readonly id: string } | null;
}

interface Shown<Of extends Folder, In extends Template> {
  readonly folders: readonly { readonly folder: Of; readonly isEmpty: boolean }[];
  readonly templates: readonly In[];
}

/** The content of a folder, or of the top level. A search looks through all folders. */
export const getFolderContent = <Of extends Folder, In extends Template>(
  { folders, templates }: { readonly folders: readonly Of[]; readonly templates: readonly In[] },
  folderId: string | null,
  search = "",
): Shown<Of, In> => {
  if (search.trim() !== "") {
    const matches = ({ title, localizedTitles }: In) =>
      matchesSearch(getTexts(title, localizedTitles).primary, search);
    return { folders: [], templates: templates.filter(matches) };
  }
  const known = new Set(folders.map(({ id }) => id));
  /** A template whose folder isn't offered stands at the top level, where it can be found. */
  const placeOf = (folder: { readonly id: string } | null | undefined) =>
    folder && known.has(folder.id) ? folder.id : null;
  const used = new Set([
    ...folders.map(({ parentListFolder }) => placeOf(parentListFolder)),
    ...templates.map(({ listFolder }) => placeOf(listFolder)),
  ]);
  return {
    folders: folders
      .filter(({ parentListFolder }) => placeOf(parentListFolder) === folderId)
      .map((folder) => ({ folder, isEmpty: !used.has(folder.id) })),
    templates: templates.filter(({ listFolder }) => placeOf(listFolder) === folderId),
  };
};
