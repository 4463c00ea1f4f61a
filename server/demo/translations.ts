/*
 * Holds Spanish wordings for the demo's lists in two tables and writes them as database rows on
 * request. The first table is keyed by a list's title, the second by title and then by the English
 * text inside that list. writeTranslation picks the table, and on a match hands two linked rows to
 * the writer and gives back the id that links them; otherwise it writes nothing and gives null.
 * The English text is itself the key, so a wording changed in a list must be changed here to the
 * letter, or its translation is no longer found.
 */
import { idOf } from "../../app/core/uuid";
import { LocalizationSet, LocalizationText } from "../../app/database/entities";
import type { ItemsOfList } from "./content/checklists";
import type { Writer } from "./rows";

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
  "Coffee and tea station": "Estación de café y té",
  "Clear the way out": "Despejar la salida",
  "Food out of temperature": "Alimentos fuera de temperatura",
  "Food that cools too slowly": "Alimentos que se enfrían muy despacio",
  "Food that heats too slowly": "Alimentos que se calientan muy despacio",
  "Food that is not held at its temperature": "Alimentos que no se mantienen a su temperatura",
};

/** The lists that Lucía sees, by title, with all their texts. */
const itemTexts: Readonly<Record<string, Readonly<Record<string, string>>>> = {
  "Opening kitchen": {
    "Wash your hands and put on a clean apron before you touch anything.":
      "Lávese las manos y póngase un delantal limpio antes de tocar nada.",
    "Switch on": "Encender",
    "Lights, hoods and gas are on": "Las luces, las campanas y el gas están encendidos",
    "How long does the flat-top take to get hot?": "¿Cuánto tarda la plancha en calentarse?",
    "Cold storage": "Cámaras frías",
    "Walk-in cooler": "Cámara fría",
    "Milk in the door": "Leche de la puerta",
    "Is everything dated and within its date?": "¿Está todo con fecha y dentro de ella?",
    "Scan the code at the walk-in door": "Escanee el código de la puerta de la cámara fría",
    "Scan the milk that is opened first": "Escanee la leche que se abre primero",
    "Photo of the walk-in shelves": "Foto de los estantes de la cámara fría",
    "Oldest date on the shelves": "Fecha más antigua en los estantes",
    Stations: "Estaciones",
    "Coffee and tea station": "Estación de café y té",
    "Sanitizer strength (ppm)": "Concentración del desinfectante (ppm)",
    "How sharp are the knives?": "¿Qué tan afilados están los cuchillos?",
    "How clean did the night crew leave the kitchen?": "¿Qué tan limpia dejó la cocina el turno de noche?",
    "Burners that light at once": "Quemadores que encienden a la primera",
    "Which machine needs care?": "¿Qué máquina necesita atención?",
    Today: "Hoy",
    "Soup of the day": "Sopa del día",
    "Portions left from yesterday": "Porciones que quedan de ayer",
    "Portions made today": "Porciones hechas hoy",
    "Portions of soup": "Porciones de sopa",
    "Special of the day": "Especial del día",
    Halibut: "Halibut",
    "Short rib": "Costilla de res",
    "Squash risotto": "Risotto de calabaza",
    "Who runs the line?": "¿Quién dirige la línea?",
    "When does the fish delivery come?": "¿Cuándo llega la entrega de pescado?",
    "Next visit of the hood cleaners": "Próxima visita de los limpiadores de campanas",
    "Anything the line should know?": "¿Hay algo que la línea deba saber?",
    "Opened by": "Abierto por",
  },
  "Coffee and tea station": {
    "Espresso machine is warm and flushed": "La máquina de espresso está caliente y enjuagada",
    "Milk is fresh and cold": "La leche está fresca y fría",
    "Are cups and saucers clean?": "¿Están limpias las tazas y los platillos?",
  },
  "Line check": {
    "Cold line": "Línea fría",
    "Sliced tomatoes": "Tomates en rodajas",
    "Caesar dressing": "Aderezo César",
    "Raw chicken": "Pollo crudo",
    Oysters: "Ostras",
    "Hot line": "Línea caliente",
    Chowder: "Sopa de almejas",
    "Mashed potatoes": "Puré de papas",
    "Braised short rib": "Costilla de res estofada",
    "Did everything taste right?": "¿Sabía todo bien?",
    "Are portions and garnishes as in the recipe book?":
      "¿Son las porciones y las guarniciones como en el recetario?",
  },
  "Buffet temperatures": {
    "Cut melon": "Melón cortado",
    "Smoked salmon": "Salmón ahumado",
    "Potato salad": "Ensalada de papas",
    Coleslaw: "Ensalada de col",
    "Yogurt with berries": "Yogur con frutos rojos",
    "Sliced ham": "Jamón en lonchas",
    "Scrambled eggs": "Huevos revueltos",
    Bacon: "Tocino",
    "Breakfast potatoes": "Papas para el desayuno",
    Oatmeal: "Avena",
    "Tomato soup": "Sopa de tomate",
    "Roast chicken": "Pollo asado",
    "Oil of the fryer": "Aceite de la freidora",
  },
  "Cooling log": {
    "From 135 °F to 70 °F within two hours, then to 41 °F within four more.":
      "De 135 °F a 70 °F en dos horas, y luego a 41 °F en cuatro más.",
    Product: "Producto",
    "Cooled in": "Enfriado en",
    "Ice bath": "Baño de hielo",
    "Blast chiller": "Abatidor",
    "Shallow pans": "Bandejas bajas",
    "At the start": "Al inicio",
    "After two hours": "Después de dos horas",
    "After six hours": "Después de seis horas",
    "Was it covered, labeled and dated?": "¿Estaba tapado, etiquetado y con fecha?",
    "Scan the code at the walk-in cooler": "Escanee el código de la cámara fría",
  },
  "Receiving a delivery": {
    "Refuse what is damaged, warm or past its date, and write it on the invoice.":
      "Rechace lo que esté dañado, caliente o vencido, y anótelo en la factura.",
    Supplier: "Proveedor",
    "The truck is clean and cold": "El camión está limpio y frío",
    "Warmest box on the truck": "Caja más caliente del camión",
    "Are all packages whole and dry?": "¿Están todos los paquetes enteros y secos?",
    "Do the amounts match the invoice?": "¿Coinciden las cantidades con la factura?",
    "Cold goods are put away within 15 minutes": "Los productos fríos se guardan en menos de 15 minutos",
    "What was sent back?": "¿Qué se devolvió?",
    "Photo of the invoice": "Foto de la factura",
    "Signed by the driver": "Firmado por el conductor",
  },
  "First day": {
    "Wash your hands like this": "Lávese las manos así",
    "Know the temperatures": "Conozca las temperaturas",
    "Read how the dishwasher works": "Lea cómo funciona el lavaplatos",
    "Know what to do with degreaser in the eye": "Sepa qué hacer si le entra desengrasante en el ojo",
    "Take your letter home": "Llévese su carta a casa",
    "Do you have a locker?": "¿Tiene un casillero?",
  },
  "Shift handover": {
    "Stations are restocked for the evening": "Las estaciones están surtidas para la noche",
    "Open prep is labeled with name and time": "Lo preparado y abierto lleva etiqueta con nombre y hora",
    "Covers expected tonight": "Cubiertos previstos para esta noche",
    "Is everybody here who is on the schedule?": "¿Están todos los que figuran en el horario?",
    "Who runs the line tonight?": "¿Quién dirige la línea esta noche?",
    "How did lunch go?": "¿Cómo estuvo el almuerzo?",
    "How busy will the evening be?": "¿Qué tan ocupada estará la noche?",
    "What is prepped?": "¿Qué está preparado?",
    Sauces: "Salsas",
    Garnishes: "Guarniciones",
    Fish: "Pescado",
    "Short rib": "Costilla de res",
    Desserts: "Postres",
    "Dishes go to": "Los platos van a",
    "Dish machine": "Lavaplatos",
    "Glass washer": "Lavavasos",
    "By hand": "Lavado a mano",
    "What is running low?": "¿Qué se está acabando?",
    "Which machine needs care?": "¿Qué máquina necesita atención?",
    "When does the second delivery come?": "¿Cuándo llega la segunda entrega?",
    "Which day is the next tasting?": "¿Qué día es la próxima degustación?",
    "For the evening crew": "Para el turno de la noche",
  },
  "Safety walk": {
    "Are the hand sinks free and filled up?": "¿Están los lavamanos libres y surtidos?",
    "Are all ways out free?": "¿Están libres todas las salidas?",
    "What was in the way?": "¿Qué estorbaba?",
    Floors: "Pisos",
    "Clean and dry": "Limpios y secos",
    "Wet in places": "Mojados en partes",
    Greasy: "Grasosos",
    "How tidy is the dry storage?": "¿Qué tan ordenado está el almacén seco?",
  },
  "Clear the way out": {
    "Everything in the way is put where it belongs": "Todo lo que estorbaba está en su lugar",
    "The door opens from inside without a key": "La puerta se abre desde adentro sin llave",
    "Who was told?": "¿A quién se le avisó?",
  },
  "Food out of temperature": {
    "Was the door left open?": "¿Se quedó abierta la puerta?",
    "Warmest food inside": "Alimento más caliente adentro",
    "Food above 41 °F for more than four hours is thrown away":
      "Los alimentos a más de 41 °F por más de cuatro horas se tiran",
    "The rest is moved to another cooler": "El resto se pasa a otro refrigerador",
    "What was thrown away?": "¿Qué se tiró?",
  },
  "Food that cools too slowly": {
    "It stands in ice water or in shallow pans, and is stirred":
      "Está en agua con hielo o en bandejas bajas, y se revuelve",
    "What took longer than its time is thrown away, or reheated to 165 °F":
      "Lo que tardó más de su tiempo se tira o se recalienta a 165 °F",
  },
  "Food that heats too slowly": {
    "It is back on the heat, and stirred": "Está otra vez al fuego, y se revuelve",
    "What took longer than two hours is thrown away": "Lo que tardó más de dos horas se tira",
  },
  "Food that is not held at its temperature": {
    "What was out of temperature for more than four hours is thrown away":
      "Lo que estuvo fuera de temperatura más de cuatro horas se tira",
    "The rest is reheated to 165 °F, or cooled to 41 °F":
      "El resto se recalienta a 165 °F o se enfría a 41 °F",
  },
  "Opening dining room": {
    "Tables are set and level": "Las mesas están puestas y niveladas",
    "Menus are clean and show today's specials": "Los menús están limpios y muestran los especiales de hoy",
    "Music and lights are on": "La música y las luces están encendidas",
    "Are the high chairs clean?": "¿Están limpias las sillas para niños?",
    "Coffee, tea and ice are ready": "El café, el té y el hielo están listos",
    "Tables reserved for lunch": "Mesas reservadas para el almuerzo",
    "Does everybody know the allergens in the specials?": "¿Conocen todos los alérgenos de los especiales?",
  },
  "Restroom check": {
    "Toilets and sinks are clean": "Los inodoros y los lavabos están limpios",
    "Soap, towels and paper are filled up": "Hay jabón, toallas y papel",
    "Floor is dry, trash is emptied": "El piso está seco y la basura, vaciada",
    "Does everything work?": "¿Funciona todo?",
  },
  "Closing dining room": {
    "Tables and chairs are wiped down": "Las mesas y las sillas están limpias",
    "Espresso machine is back-flushed": "La máquina de espresso está enjuagada a contracorriente",
    "Condiments are filled up and put away cold": "Los condimentos están rellenados y guardados en frío",
    "Does the drawer match the report?": "¿Coincide la caja con el reporte?",
    "Lost and found": "Objetos perdidos",
    "Candles are out, doors are locked": "Las velas están apagadas y las puertas, con llave",
  },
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
  // The title of a list is looked up in titles, and other texts in the table of their own list, so
  // one English text may read differently from list to list. For the list "Opening kitchen", the
  // text "Opening kitchen" gives "Apertura de la cocina" and "Switch on" gives "Encender". A list
  // may have a title there and no table of items: "Weekly inventory" gives "Inventario semanal",
  // while for its items the optional chaining yields undefined instead of throwing. The match is
  // exact, so another capital letter, a missing question mark or an extra space also ends in
  // undefined.
  const localizedText = text === list.title ? titles[text] : itemTexts[list.title]?.[text];
  // Leaving before the first write means that a text without a translation leaves no row behind,
  // neither a set without a text nor a text without a set. The caller must therefore expect null
  // as an ordinary result: an item of "Weekly inventory" takes this way out, and so does a text
  // that was added to a list but not to the table. The comparison is with undefined and not with
  // falsy values, so an entry that is present counts as a translation whatever it contains.
  if (localizedText === undefined) return null;
  // The list's title goes into the id beside the text, because the same words occur in several
  // lists and each list has its own entry for them. "Short rib" stands in both "Opening kitchen"
  // and "Shift handover", and the two calls pass different arguments here. For a title the same
  // string is passed twice, as in "Line check", "Line check". The Spanish wording is no part of
  // the id, so it can be reworded without touching what the id is made from, whereas a new English
  // title or text changes both the lookup and the id.
  const id = idOf("texts", list.title, text);
  // Both rows share these values, so a set and its text are active together and carry the same
  // times. The times are taken from the caller as they are, with no clock read here, which lets a
  // caller give the translations the same moment as the rows they belong to. The spread copies
  // whatever fields the given object has at run time, not just the two that the type names, so an
  // object with more fields would bring them into both rows.
  const common = { active: 1, ...times };
  // This row is the anchor: it has the id that the caller gets, and the English text as its
  // description, but no Spanish. For "Switch on" in "Opening kitchen" the description is "Switch
  // on", and "Encender" appears only in the row written next. The set is written before its text,
  // so that the text does not refer to a set that has not yet been handed to the writer. Keep that
  // order if more rows are added.
  write(LocalizationSet, { id, exportDescription: text, ...common });
  // The link to the set is localizationSetId, which must be the very id written above; the wording
  // cannot be reached from the set without it. The language is fixed to "es", the code of Spanish,
  // because both tables hold nothing else. A further language would need tables of its own and one
  // more row like this, with the same set id and its own languageId, while the set itself would
  // still be written once. Unlike the set, this row is given no id of its own here.
  write(LocalizationText, { localizationSetId: id, languageId: "es", localizedText, ...common });
  // What the caller gets is the id of the set, not of the Spanish row, so it stays the right
  // reference however many languages hang on the set. It is given only after both writes have
  // returned; if either throws, the caller gets the error and no id. Nothing here remembers
  // earlier calls: asking twice for the same text of the same list passes the same values to idOf
  // and hands both rows to the writer again, so calling once for each text is up to the caller.
  return id;
}
