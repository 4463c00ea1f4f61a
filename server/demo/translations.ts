import { LocalizationSet, LocalizationText } from "../../app/database/entities";
import type { ItemsOfList } from "./content/checklists";
import { idOf, type Writer } from "./rows";

/** Titles in the overview of lists. */
const titles: Readonly<Record<string, string>> = {
  "Opening kitchen": "Apertura de la cocina",
  "Line check": "Control de la línea",
  "Cooler and freezer temperatures": "Temperaturas de refrigeradores y congeladores",
  "Cooling log": "Registro de enfriamiento",
  "Receiving a delivery": "Recepción de una entrega",
  "Shift handover": "Cambio de turno",
  "Safety walk": "Ronda de seguridad",
  "Closing kitchen": "Cierre de la cocina",
  "Opening dining room": "Apertura del comedor",
  "Restroom check": "Revisión de los baños",
  "Closing dining room": "Cierre del comedor",
  "Weekly deep clean": "Limpieza profunda semanal",
  "Weekly inventory": "Inventario semanal",
  "First day": "Primer día",
  "Buffet temperatures": "Temperaturas del bufé",
};

/** The lists that Lucía does, by title, with all their texts. */
const itemTexts: Readonly<Record<string, Readonly<Record<string, string>>>> = {
  "Closing kitchen": {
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
    "Walk-in cooler": "Cámara fría",
    "Walk-in freezer": "Cámara de congelación",
    "Fish drawer": "Cajón del pescado",
    "Salad station": "Estación de ensaladas",
    "Dessert fridge": "Refrigerador de postres",
    "Bar fridge": "Refrigerador del bar",
  },
  "Weekly deep clean": {
    "Cooking line": "Línea de cocción",
    "Hood filters are degreased": "Los filtros de las campanas están desengrasados",
    "Ovens are cleaned inside, racks are soaked":
      "Los hornos están limpios por dentro, las rejillas en remojo",
    "Behind and under the equipment is scrubbed": "Está fregado detrás y debajo de los equipos",
    "Cold storage": "Cámaras frías",
    "Walk-in shelves are emptied and washed": "Los estantes de la cámara fría están vacíos y lavados",
    "Door gaskets are wiped and whole": "Los burletes de las puertas están limpios y enteros",
    "Ice machine is emptied and sanitized": "La máquina de hielo está vacía y desinfectada",
    "Drains and floors": "Desagües y pisos",
    "Floor drains are brushed and flushed": "Los desagües del piso están cepillados y enjuagados",
    "Did you see any sign of pests?": "¿Vio alguna señal de plagas?",
    "What needs a repair?": "¿Qué hay que reparar?",
  },
};

/** Gives the id under which a text of a list has its translation, if it has one. */
export function writeTranslation(
  write: Writer,
  list: ItemsOfList,
  text: string,
  times: { readonly createTime: number; readonly updateTime: number },
): string | null {
  const localizedText = text === list.title ? titles[text] : itemTexts[list.title]?.[text];
  if (localizedText === undefined) return null;
  const id = idOf("texts", list.title, text);
  const common = { active: 1, ...times };
  write(LocalizationSet, { id, exportDescription: text, ...common });
  write(LocalizationText, { localizationSetId: id, languageId: "es", localizedText, ...common });
  return id;
}
