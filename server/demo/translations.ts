import { LocalizationSet, LocalizationText } from "../../app/database/entities";
import type { ItemsOfList } from "./content/checklists";
import { idOf, type Writer } from "./rows";

/** The lists that Lucía does, by title, with all their texts. */
const spanish: Readonly<Record<string, Readonly<Record<string, string>>>> = {
  "Closing kitchen": {
    "Closing kitchen": "Cierre de la cocina",
    Food: "Alimentos",
    "Hot food is cooled and in the walk-in": "La comida caliente está enfriada y en la cámara fría",
    "Everything is covered, labeled and dated": "Todo está tapado, etiquetado y con fecha",
    "Is raw meat stored below everything else?": "¿Está la carne cruda debajo de todo lo demás?",
    Stations: "Estaciones",
    "Grill, flat-top and fryers are off and clean": "Parrilla, plancha y freidoras están apagadas y limpias",
    "Cutting boards are washed and sanitized": "Las tablas de cortar están lavadas y desinfectadas",
    "Floors are swept and mopped, mats are hung up":
      "Los pisos están barridos y trapeados, los tapetes colgados",
    "Trash and recycling are out": "La basura y el reciclaje están afuera",
    "Last round": "Última ronda",
    "Gas and hoods are off": "El gas y las campanas están apagados",
    "Are the walk-in and freezer doors closed?":
      "¿Están cerradas las puertas de la cámara fría y del congelador?",
    "Locked up by": "Cerrado por",
  },
  "Cooler and freezer temperatures": {
    "Cooler and freezer temperatures": "Temperaturas de refrigeradores y congeladores",
    "Walk-in cooler": "Cámara fría",
    "Walk-in freezer": "Cámara de congelación",
    "Fish drawer": "Cajón del pescado",
    "Salad station": "Estación de ensaladas",
    "Dessert fridge": "Refrigerador de postres",
    "Bar fridge": "Refrigerador del bar",
  },
};

/** Gives the id under which a text of a list has its translation, if it has one. */
export function writeTranslation(
  write: Writer,
  list: ItemsOfList,
  text: string,
  times: { readonly createTime: number; readonly updateTime: number },
): string | null {
  const localizedText = spanish[list.title]?.[text];
  if (localizedText === undefined) return null;
  const id = idOf("texts", list.title, text);
  const common = { active: 1, ...times };
  write(LocalizationSet, { id, exportDescription: text, ...common });
  write(LocalizationText, { localizationSetId: id, languageId: "es", localizedText, ...common });
  return id;
}
