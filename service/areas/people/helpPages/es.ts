/*
 * Holds the Spanish wording of the help pages, one of the tables that index.ts chooses from for
 * each request. It is checked against the type of the English texts, which covers the keys but not
 * what the sentences say. A change of meaning in one language therefore has to be carried over
 * here by hand.
 */
import type { HelpTexts } from './en';

/**
 * The entries under `nobodyHearsMe` and `noScreen` are shown as a numbered list, so they are
 * written as steps to follow in this order. Those of the other articles become separate
 * paragraphs, and an added entry needs no other change.
 */
export const es: HelpTexts = {
  nobodyHearsMe: {
    title: 'Los demás no me ven o no me oyen',
    text: [
      'Compruebe los botones del micrófono y de la cámara: si están tachados, están apagados.',
      'Permita que su navegador use ambos: haga clic en el icono junto a la dirección de la página y vuelva a cargarla.',
      'Elija otro micrófono u otra cámara con la flecha junto al botón.',
      'Haga la <a href="/system/test">prueba de conexión</a>.',
    ],
  },
  noScreen: {
    title: 'Mi pantalla no se muestra',
    text: [
      'Comparta de nuevo y elija la pantalla completa en lugar de una ventana minimizada.',
      'En un Mac: abra Ajustes del Sistema, Privacidad y seguridad, Grabación de pantalla, y permítala allí a su navegador.',
      'En un teléfono puede ver una pantalla compartida, pero no compartir la del propio teléfono desde su navegador.',
    ],
  },
  encryption: {
    title: 'Cifrado de extremo a extremo',
    text: [
      'Todas las reuniones se transmiten cifradas. Con el cifrado de extremo a extremo, solo los participantes tienen las claves, y el servicio no puede ver ni oír nada.',
      'Todos necesitan Chrome, Edge o la aplicación de escritorio. Mientras tanto no se puede entrar por teléfono ni grabar.',
    ],
  },
  help: {
    title: 'Ayuda',
    test: 'Probar mi conexión',
    embedding: 'Insertar una reunión en mi propia página',
    text: ['Para entrar por teléfono, llame al número de su invitación e introduzca el código de acceso.'],
  },
  terms: {
    title: 'Términos y condiciones',
    text: [
      'Todavía no se han publicado términos para este sitio. Un administrador puede introducir su dirección en la configuración del sitio.',
    ],
  },
  privacy: {
    title: 'Política de privacidad',
    text: [
      'Este servicio guarda todos sus datos en una carpeta del equipo en el que funciona y no envía ninguno a otro lugar.',
    ],
  },
};
