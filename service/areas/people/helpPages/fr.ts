/*
 * Holds the French wording of the help pages, which index.ts picks for requests in French. Its
 * keys are checked against the type that stands beside the English texts. The titles are used
 * twice, as the heading of their own page and, for the first three articles, as the label of a
 * link on the help page, so they have to make sense in both places.
 */
import type { HelpTexts } from './en';

export const fr: HelpTexts = {
  nobodyHearsMe: {
    title: "Les autres ne me voient pas ou ne m'entendent pas",
    text: [
      "Vérifiez les boutons du micro et de la caméra\u00a0: s'ils sont barrés, ils sont désactivés.",
      "Autorisez votre navigateur à utiliser les deux\u00a0: cliquez sur l'icône à côté de l'adresse de la page, puis rechargez la page.",
      'Choisissez un autre micro ou une autre caméra avec la flèche à côté du bouton.',
      'Lancez le <a href="/system/test">test de connexion</a>.',
    ],
  },
  noScreen: {
    title: "Mon écran ne s'affiche pas",
    text: [
      "Partagez de nouveau, et choisissez l'écran entier plutôt qu'une fenêtre réduite.",
      "Sur un Mac\u00a0: ouvrez Réglages Système, Confidentialité et sécurité, Enregistrement de l'écran, et autorisez-y votre navigateur.",
      'Vous pouvez regarder un écran partagé sur un téléphone, mais pas partager celui du téléphone depuis son navigateur.',
    ],
  },
  encryption: {
    title: 'Chiffrement de bout en bout',
    text: [
      'Chaque réunion est chiffrée pendant son transport. Avec le chiffrement de bout en bout, seuls les participants ont les clés, et le service ne peut rien voir ni entendre.',
      "Tout le monde a besoin de Chrome, d'Edge ou de l'application de bureau. Pendant ce temps, il n'est pas possible de rejoindre par téléphone ni d'enregistrer.",
    ],
  },
  help: {
    title: 'Aide',
    test: 'Tester ma connexion',
    embedding: 'Intégrer une réunion à ma propre page',
    text: [
      "Pour rejoindre par téléphone, appelez le numéro indiqué dans votre invitation et saisissez le code d'accès.",
    ],
  },
  terms: {
    title: "Conditions d'utilisation",
    text: [
      "Aucune condition n'a encore été publiée pour ce site. Un administrateur peut saisir leur adresse dans les paramètres du site.",
    ],
  },
  privacy: {
    title: 'Politique de confidentialité',
    text: [
      "Ce service conserve toutes ses données dans un dossier de la machine qui le fait fonctionner, et n'en envoie aucune ailleurs.",
    ],
  },
};
