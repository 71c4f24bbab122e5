/*
 * Turns the English name of a feature into a capitalised line for a list, in English, German,
 * Spanish or French. A fixed table, keyed by the lower-case English words, holds the translations,
 * and the one function here reads it. The type of an entry asks for a text in each language but
 * English, so a new member of Language won't compile until the entries have words for it. The keys
 * are plain strings, though: if a feature is renamed where the list is made, no compile error
 * tells of it, and its line appears in English.
 */
import type { Language } from '../../../mails';

/** What the service can do, as the features' list calls it, in the words of other languages. */
const NAMES: Readonly<Record<string, Readonly<Record<Exclude<Language, 'en'>, string>>>> = {
  recording: { de: 'Aufzeichnung', es: 'Grabación', fr: 'Enregistrement' },
  'moderator controls': {
    de: 'Moderation',
    es: 'Controles del moderador',
    fr: 'Commandes du modérateur',
  },
  video: { de: 'Video', es: 'Vídeo', fr: 'Vidéo' },
  'video recording': { de: 'Videoaufzeichnung', es: 'Grabación de vídeo', fr: 'Enregistrement vidéo' },
  'live streams': { de: 'Livestreams', es: 'Transmisiones en directo', fr: 'Diffusions en direct' },
  themes: { de: 'Farbwelten', es: 'Temas', fr: 'Thèmes' },
  'custom branding': { de: 'Eigenes Erscheinungsbild', es: 'Marca propia', fr: 'Marque personnalisée' },
  transcriptions: { de: 'Transkripte', es: 'Transcripciones', fr: 'Transcriptions' },
  locking: { de: 'Besprechungen sperren', es: 'Bloqueo de reuniones', fr: 'Verrouillage des réunions' },
  'one-time access code': {
    de: 'Einmaliger Zugangscode',
    es: 'Código de acceso de un solo uso',
    fr: "Code d'accès à usage unique",
  },
  search: { de: 'Suche', es: 'Búsqueda', fr: 'Recherche' },
  whiteboard: { de: 'Whiteboard', es: 'Pizarra', fr: 'Tableau blanc' },
  'custom access codes': {
    de: 'Eigene Zugangscodes',
    es: 'Códigos de acceso propios',
    fr: "Codes d'accès personnalisés",
  },
  'upload of hold music': {
    de: 'Eigene Wartemusik',
    es: 'Carga de música de espera',
    fr: "Import de musique d'attente",
  },
  'new hold music': { de: 'Neue Wartemusik', es: 'Nueva música de espera', fr: "Nouvelle musique d'attente" },
  'call display': { de: 'Anruferanzeige', es: 'Identificación de llamadas', fr: 'Affichage des appels' },
  'streaming to other networks': {
    de: 'Livestreams in andere Netzwerke',
    es: 'Transmisión a otras redes',
    fr: "Diffusion vers d'autres réseaux",
  },
  'streaming on the own network': {
    de: 'Livestreams im eigenen Netzwerk',
    es: 'Transmisión en la red propia',
    fr: 'Diffusion sur votre propre réseau',
  },
  'hold music in the waiting room': {
    de: 'Musik im Warteraum',
    es: 'Música en la sala de espera',
    fr: "Musique dans la salle d'attente",
  },
  'custom virtual backgrounds': {
    de: 'Eigene virtuelle Hintergründe',
    es: 'Fondos virtuales propios',
    fr: 'Arrière-plans virtuels personnalisés',
  },
  'breakout rooms': { de: 'Breakout-Räume', es: 'Salas de grupo', fr: 'Salles de sous-groupe' },
  'private chat': { de: 'Privater Chat', es: 'Chat privado', fr: 'Chat privé' },
  'meetings for two': { de: 'Einzelgespräche', es: 'Reuniones individuales', fr: 'Réunions en tête-à-tête' },
  'pop-out window': { de: 'Eigenes Fenster', es: 'Ventana independiente', fr: 'Fenêtre détachée' },
  'telephone systems': { de: 'Telefonanlagen', es: 'Centrales telefónicas', fr: 'Systèmes téléphoniques' },
  drive: { de: 'Drive', es: 'Drive', fr: 'Drive' },
  'second camera': { de: 'Zweite Kamera', es: 'Segunda cámara', fr: 'Deuxième caméra' },
  'live streams from the meeting': {
    de: 'Livestreams aus der Besprechung',
    es: 'Transmisiones en directo desde la reunión',
    fr: 'Diffusions en direct depuis la réunion',
  },
  'company chat': { de: 'Chat im Unternehmen', es: 'Chat de empresa', fr: "Chat d'entreprise" },
  'stage view by itself': {
    de: 'Automatische Bühnenansicht',
    es: 'Vista de escenario automática',
    fr: 'Vue scène automatique',
  },
  'calling out': { de: 'Teilnehmer anrufen', es: 'Llamadas salientes', fr: 'Appels sortants' },
  webinars: { de: 'Webinare', es: 'Seminarios web', fr: 'Webinaires' },
  polls: { de: 'Umfragen', es: 'Encuestas', fr: 'Sondages' },
  'calls to the host': { de: 'Anrufe an den Gastgeber', es: 'Llamadas al anfitrión', fr: "Appels à l'hôte" },
  'video calls to contacts': {
    de: 'Videoanrufe an Kontakte',
    es: 'Videollamadas a contactos',
    fr: 'Appels vidéo aux contacts',
  },
  'administrators sign in as users': {
    de: 'Anmeldung als anderer Benutzer',
    es: 'Inicio de sesión como otro usuario',
    fr: "Connexion en tant qu'autre utilisateur",
  },
  'end-to-end encryption': {
    de: 'Ende-zu-Ende-Verschlüsselung',
    es: 'Cifrado de extremo a extremo',
    fr: 'Chiffrement de bout en bout',
  },
  captions: { de: 'Untertitel', es: 'Subtítulos', fr: 'Sous-titres' },
  'files without end': {
    de: 'Dateien ohne Ablauf',
    es: 'Archivos sin caducidad',
    fr: 'Fichiers sans expiration',
  },
  'switching a video call': {
    de: 'Wechsel vom Telefon zum Video',
    es: 'Paso del teléfono al vídeo',
    fr: 'Passage du téléphone à la vidéo',
  },
  'search in the team chat': {
    de: 'Suche im Team-Chat',
    es: 'Búsqueda en el chat de equipo',
    fr: "Recherche dans le chat d'équipe",
  },
  'chimes of online participants': {
    de: 'Signaltöne von Online-Teilnehmern',
    es: 'Tonos de participantes en línea',
    fr: 'Signaux sonores des participants en ligne',
  },
  'screening before events': {
    de: 'Gespräche vor Veranstaltungen',
    es: 'Entrevistas antes de los eventos',
    fr: 'Entretiens avant les événements',
  },
  podcasts: { de: 'Podcasts', es: 'Podcasts', fr: 'Podcasts' },
  'import of podcasts': {
    de: 'Import von Podcasts',
    es: 'Importación de podcasts',
    fr: 'Importation de podcasts',
  },
  'video resolution': { de: 'Videoauflösung', es: 'Resolución de vídeo', fr: 'Résolution vidéo' },
};

/** A feature's name as a line of a list. One without other words keeps its English ones. */
export function featureName(name: string, language: Language): string {
  // English skips the table, since the name itself is already the English wording. For the others
  // the lookup has to match the key exactly, with its case and spaces: 'polls' in German gives
  // 'Umfragen', while 'Polls' isn't a key and comes back as it is. The optional step guards
  // against a name without an entry, where reading a language from undefined would throw. Both a
  // missing entry and a missing language end in the same fallback, so a list still shows a line
  // for a feature that nobody has translated yet.
  const said = language === 'en' ? name : (NAMES[name]?.[language] ?? name);
  // Only the first character changes, so capitals further on survive. This matters for the English
  // names, which are kept in lower case: 'video recording' becomes 'Video recording', and
  // 'one-time access code' becomes 'One-time access code'. The words in the table begin with a
  // capital already and pass through unchanged. An empty name stays empty, because charAt(0) gives
  // an empty string there and not undefined.
  return said.charAt(0).toUpperCase() + said.slice(1);
}
