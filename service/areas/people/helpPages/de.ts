/*
 * Holds the German wording of the help pages, which the page table in index.ts turns into HTML
 * when a request's language is German. The shape comes from the English texts as a type only, so a
 * missing or misspelled key fails the type check and nothing is loaded from there at run time. The
 * wording itself is not compared with the other languages.
 */
import type { HelpTexts } from './en';

/**
 * The strings are markup and go into the page unescaped, so an ampersand is written `&amp;`, as in
 * the step about „Datenschutz“. Quotation marks such as „“ need no such care, but a bare `<` would
 * begin a tag.
 */
export const de: HelpTexts = {
  nobodyHearsMe: {
    title: 'Die anderen sehen oder hören mich nicht',
    text: [
      'Sehen Sie nach den Knöpfen für Mikrofon und Kamera: Sind sie durchgestrichen, ist beides aus.',
      'Erlauben Sie Ihrem Browser, beides zu verwenden: Klicken Sie auf das Symbol neben der Adresse der Seite, und laden Sie die Seite dann neu.',
      'Wählen Sie mit dem Pfeil neben dem Knopf ein anderes Mikrofon oder eine andere Kamera.',
      'Starten Sie den <a href="/system/test">Verbindungstest</a>.',
    ],
  },
  noScreen: {
    title: 'Mein Bildschirm wird nicht gezeigt',
    text: [
      'Teilen Sie noch einmal, und wählen Sie den ganzen Bildschirm statt eines minimierten Fensters.',
      'Auf einem Mac: Öffnen Sie „Systemeinstellungen“, „Datenschutz &amp; Sicherheit“, „Bildschirmaufnahme“, und erlauben Sie sie dort Ihrem Browser.',
      'Auf einem Telefon können Sie einen geteilten Bildschirm ansehen, aber den eigenen nicht aus dem Browser teilen.',
    ],
  },
  encryption: {
    title: 'Ende-zu-Ende-Verschlüsselung',
    text: [
      'Jede Besprechung wird verschlüsselt übertragen. Mit Ende-zu-Ende-Verschlüsselung haben nur die Teilnehmer die Schlüssel, und der Dienst kann nichts sehen oder hören.',
      'Alle brauchen dafür Chrome, Edge oder die Desktop-App. Die Teilnahme per Telefon und Aufzeichnungen sind währenddessen nicht möglich.',
    ],
  },
  help: {
    title: 'Hilfe',
    test: 'Meine Verbindung testen',
    embedding: 'Eine Besprechung in die eigene Seite einbetten',
    text: [
      'Um per Telefon teilzunehmen, rufen Sie die Nummer in Ihrer Einladung an und geben den Zugangscode ein.',
    ],
  },
  terms: {
    title: 'Nutzungsbedingungen',
    text: [
      'Für diese Seite wurden noch keine Bedingungen veröffentlicht. Ihre Adresse kann in den Einstellungen der Seite eingetragen werden.',
    ],
  },
  privacy: {
    title: 'Datenschutzerklärung',
    text: [
      'Dieser Dienst bewahrt alle Daten in einem Ordner auf dem Rechner auf, auf dem er läuft, und sendet nichts davon anderswohin.',
    ],
  },
};
