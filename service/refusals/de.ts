/*
 * Holds the German wording for what the service tells people when it refuses something, and for
 * the few labels and questions on the pages that it builds itself. Each key is the full English
 * text, so a message is found by its own wording and needs no separate identifier. Names in braces
 * mark places for values and appear in the German text under the same name. The entries are plain
 * data, grouped by area for the reader alone: the groups don't nest, so a text has one translation
 * wherever it is used.
 */
import type { Refusals } from './index';

/**
 * A key has to match the English text to the character, including the full stop and the kind of
 * apostrophe: both ’ and ' occur. When the English changes, its key changes with it. Names in
 * braces are not translated, but may move: {language} stands in brackets because the German
 * sentence is built differently. Some entries are parts of others: "Ein Zugangscode" in the place
 * of {what} gives "Ein Zugangscode muss 7 bis 19 Ziffern haben.", so such a part needs the
 * nominative and a capital. Readers are addressed as "Sie" throughout.
 */
export const de: Refusals = {
  // Signing in, and one's own account
  'Please sign in first.': 'Bitte melden Sie sich zuerst an.',
  'Enter your password first.': 'Bitte geben Sie zuerst Ihr Passwort ein.',
  'The current password is not correct.': 'Das aktuelle Passwort ist falsch.',
  'Too many attempts, please try again later.': 'Zu viele Versuche. Bitte versuchen Sie es später erneut.',
  'This link has expired.': 'Dieser Link ist abgelaufen.',
  'This link has expired or was already used. Request a new one.':
    'Dieser Link ist abgelaufen oder wurde schon benutzt. Bitte fordern Sie einen neuen an.',
  'The session has ended.': 'Die Sitzung ist beendet.',
  'This page belongs to a session that has ended.': 'Diese Seite gehört zu einer Sitzung, die beendet ist.',
  'This server has no room left to save anything. Please try again later.':
    'Auf diesem Server ist kein Platz mehr, um etwas zu speichern. Bitte versuchen Sie es später erneut.',
  'This meeting was changed in another window after you opened it here. Open it again, then make your changes.':
    'Diese Besprechung wurde in einem anderen Fenster geändert, nachdem Sie sie hier geöffnet haben. Bitte öffnen Sie sie noch einmal und nehmen Sie dann Ihre Änderungen vor.',
  'This page is out of date. Load it again.': 'Diese Seite ist nicht mehr aktuell. Bitte laden Sie sie neu.',
  'This page is out of date. Go back and load it again.':
    'Diese Seite ist nicht mehr aktuell. Bitte gehen Sie zurück und laden Sie sie neu.',
  'Switch to another account?': 'Zu einem anderen Konto wechseln?',
  'You are signed in as {own}.': 'Sie sind als {own} angemeldet.',
  'This link opens the account of {other}.': 'Dieser Link öffnet das Konto von {other}.',
  'Stay in my account': 'In meinem Konto bleiben',
  'Switch account': 'Konto wechseln',
  'You can invite up to {most} people a day.': 'Sie können bis zu {most} Personen am Tag einladen.',
  'You can invite up to {most} people a day until you have confirmed your address. We have sent a link to {email}.':
    'Sie können bis zu {most} Personen am Tag einladen, bis Sie Ihre Adresse bestätigt haben. Wir haben einen Link an {email} geschickt.',
  'An account with this email address already exists.': 'Es gibt schon ein Konto mit dieser E-Mail-Adresse.',
  'This email address is already in use.': 'Diese E-Mail-Adresse wird schon verwendet.',
  'This is not an email address.': 'Das ist keine E-Mail-Adresse.',
  'This username is not available.': 'Dieser Benutzername ist nicht verfügbar.',
  'There is no company at this address.': 'Unter dieser Adresse gibt es kein Unternehmen.',
  'Your company decides whether security codes are used.':
    'Ob Sicherheitscodes verwendet werden, legt Ihr Unternehmen fest.',
  'The site decides whether security codes are used.':
    'Ob Sicherheitscodes verwendet werden, legt die Website fest.',
  'You have too many phone numbers.': 'Sie haben zu viele Telefonnummern.',
  'Someone else has registered this phone number.':
    'Diese Telefonnummer ist schon für jemand anderen eingetragen.',
  'A phone number begins with "+" and the country code.':
    'Eine Telefonnummer beginnt mit „+“ und der Ländervorwahl.',
  'An access code consists of digits.': 'Ein Zugangscode besteht aus Ziffern.',
  'This access code is already in use.': 'Dieser Zugangscode wird schon verwendet.',
  'This access code can’t be used any more.': 'Dieser Zugangscode kann nicht mehr verwendet werden.',
  'This passcode can’t be used.': 'Dieser Passcode kann nicht verwendet werden.',
  'The music needs a name without special characters.': 'Die Musik braucht einen Namen ohne Sonderzeichen.',
  'This file is no MP3 or WAV recording, whatever its name says.':
    'Diese Datei ist keine MP3- oder WAV-Aufnahme, auch wenn sie so heißt.',
  'This music is gone.': 'Diese Musik gibt es nicht mehr.',
  'Only MP3 and WAV files are supported.': 'Nur MP3- und WAV-Dateien werden unterstützt.',
  'The email address or password is not correct.': 'E-Mail-Adresse oder Passwort ist falsch.',
  'The code is wrong or has expired.': 'Der Code ist falsch oder abgelaufen.',
  'The sign-in was cancelled.': 'Die Anmeldung wurde abgebrochen.',
  'The sign-in token is not valid.': 'Dieser Link zum Anmelden ist ungültig.',
  'Sign in at {address}': 'Bitte melden Sie sich hier an: {address}',
  'Go back to your own account first.': 'Bitte kehren Sie zuerst zu Ihrem eigenen Konto zurück.',
  'You cannot sign in as this host.': 'Sie können sich nicht als dieser Gastgeber anmelden.',
  'This is your own account.': 'Das ist Ihr eigenes Konto.',
  'Sign in yourself to do that.': 'Dazu müssen Sie sich selbst anmelden.',
  'Only the owner of this account can do that.': 'Das kann nur der Inhaber dieses Kontos.',
  'You are the only administrator. Make someone else an administrator before you delete your account.':
    'Sie sind der einzige Administrator. Ernennen Sie einen anderen, bevor Sie Ihr Konto löschen.',
  'The password must have at least 8 characters, with lowercase and uppercase letters, a number and a symbol.':
    'Das Passwort braucht mindestens 8 Zeichen, darunter Klein- und Großbuchstaben, eine Ziffer und ein Sonderzeichen.',
  'The password can have up to 200 characters.': 'Das Passwort kann höchstens 200 Zeichen haben.',
  'If an account uses this address, we have sent a link to it.':
    'Wenn ein Konto diese Adresse verwendet, haben wir einen Link dorthin gesendet.',
  'The passwords do not match.': 'Die Passwörter stimmen nicht überein.',
  'The name is empty, too long or contains special characters.':
    'Der Name ist leer, zu lang oder enthält Sonderzeichen.',
  'The email address is invalid.': 'Die E-Mail-Adresse ist ungültig.',
  'The public email address is invalid.': 'Die öffentliche E-Mail-Adresse ist ungültig.',
  'The address of the website is invalid.': 'Die Adresse der Website ist ungültig.',
  'The PIN must have between 3 and 19 digits.': 'Die PIN muss 3 bis 19 Ziffern haben.',
  'The access code must have between 3 and 19 digits.': 'Der Zugangscode muss 3 bis 19 Ziffern haben.',
  'The passcode can have up to 32 digits.': 'Der Passcode kann bis zu 32 Ziffern haben.',
  'There is no such time zone.': 'Diese Zeitzone gibt es nicht.',
  'There is no such playlist.': 'Diese Playlist gibt es nicht.',
  'These polls are too long.': 'Diese Umfragen sind zu lang.',
  'There is no room for more in your calendar. Delete a meeting first.':
    'In Ihrem Kalender ist kein Platz für mehr. Bitte löschen Sie zuerst eine Besprechung.',
  'There is room for {most} conversations.': 'Es ist Platz für {most} Unterhaltungen.',
  'There is room for {most} departments.': 'Es ist Platz für {most} Abteilungen.',
  'There is room for {most} addresses.': 'Es ist Platz für {most} Adressen.',
  'There is room for {most} contacts.': 'Es ist Platz für {most} Kontakte.',
  'There is room for {most} groups.': 'Es ist Platz für {most} Gruppen.',
  'There is room for {most} pieces of your own.': 'Es ist Platz für {most} eigene Musikstücke.',
  'There is no such token.': 'Dieses Token gibt es nicht.',
  'Enter the stream key.': 'Bitte geben Sie den Streamschlüssel ein.',
  'Enter the address to stream to.': 'Bitte geben Sie die Adresse ein, an die übertragen wird.',
  'This is no push service.': 'Das ist kein Dienst für Mitteilungen.',

  // Meetings
  'There is no meeting with this access code.': 'Zu diesem Zugangscode gibt es keine Besprechung.',
  'There is no such meeting.': 'Diese Besprechung gibt es nicht.',
  'You have no such meeting.': 'Sie haben keine solche Besprechung.',
  'This meeting asks for a passcode.': 'Für diese Besprechung brauchen Sie einen Passcode.',
  'This passcode is not correct.': 'Dieser Passcode ist falsch.',
  'This meeting is over.': 'Diese Besprechung ist beendet.',
  'This meeting is over or was cancelled, or you are not invited any more.':
    'Diese Besprechung ist beendet oder abgesagt, oder Sie sind nicht mehr eingeladen.',
  'This meeting has begun.': 'Diese Besprechung hat schon begonnen.',
  'This time has passed.': 'Dieser Zeitpunkt ist schon vorbei.',
  'This series has no upcoming meetings.': 'In dieser Serie stehen keine Besprechungen mehr an.',
  'A recurring meeting can’t become a single one.': 'Aus einer Serie kann keine einzelne Besprechung werden.',
  'A meeting can’t have this duration.': 'Eine Besprechung kann nicht so lange dauern.',
  'A webinar needs an access code of its own.': 'Ein Webinar braucht einen eigenen Zugangscode.',
  'One of these numbers can’t be used for meetings. Choose another one.':
    'Eine dieser Nummern kann nicht für Besprechungen verwendet werden. Bitte wählen Sie eine andere.',
  'Not everyone who has the old number could use this one. Choose another one.':
    'Nicht alle, die die alte Nummer haben, könnten diese verwenden. Bitte wählen Sie eine andere.',
  'Someone else has this number. Choose another one.':
    'Diese Nummer hat schon jemand anders. Bitte wählen Sie eine andere.',
  'This number can’t be used to call a person. Choose another one.':
    'Unter dieser Nummer kann man Sie nicht anrufen. Bitte wählen Sie eine andere.',
  'Only the organizer of the meeting can do that.': 'Das kann nur der Organisator der Besprechung.',
  'Only a moderator can do that.': 'Das kann nur ein Moderator.',
  'The moderators decide that.': 'Das entscheiden die Moderatoren.',
  'You have not been admitted yet.': 'Sie wurden noch nicht eingelassen.',
  'You were removed from this meeting.': 'Sie wurden aus dieser Besprechung entfernt.',
  'You were not in this meeting.': 'Sie waren nicht in dieser Besprechung.',
  'You are not in this meeting.': 'Sie sind nicht in dieser Besprechung.',
  'This meeting is recorded already.': 'Diese Besprechung wird schon aufgezeichnet.',
  'Private chat is not allowed here.': 'Private Nachrichten sind hier nicht erlaubt.',
  'You may not write there.': 'Sie können hier nicht schreiben.',
  'You may not share files here.': 'Sie können hier keine Dateien teilen.',
  'Guests have shared too many files in this meeting.':
    'Gäste haben in dieser Besprechung zu viele Dateien geteilt.',
  'The rooms are closing.': 'Die Räume werden gerade geschlossen.',
  'Breakout rooms are open.': 'Es sind Breakout-Räume offen.',
  'A one-on-one meeting is open.': 'Es läuft gerade ein Einzelgespräch.',
  'Please answer all questions.': 'Bitte beantworten Sie alle Fragen.',
  'Registration for this webinar has closed.': 'Die Registrierung für dieses Webinar ist geschlossen.',
  'You may not watch this stream.': 'Sie können diese Übertragung nicht ansehen.',
  'They have not been admitted to the meeting.':
    'Diese Person wurde noch nicht in die Besprechung eingelassen.',
  'They have not been admitted.': 'Diese Person wurde noch nicht eingelassen.',
  'They are not in the meeting.': 'Diese Person ist nicht in der Besprechung.',
  'They are not there.': 'Diese Person ist nicht da.',
  'They are in another room.': 'Diese Person ist in einem anderen Raum.',
  'That is not possible for this participant.': 'Das ist bei diesem Teilnehmer nicht möglich.',
  'You are not in this room.': 'Sie sind nicht in diesem Raum.',
  'There is no such room.': 'Diesen Raum gibt es nicht.',
  'A room of this plan is closed.': 'Ein Raum aus diesem Plan ist geschlossen.',
  'There can be {most} rooms at most.': 'Es kann höchstens {most} Räume geben.',
  'This address has expired.': 'Diese Adresse ist abgelaufen.',
  'This is not your meeting.': 'Das ist nicht Ihre Besprechung.',
  'A meeting can’t be repeated like this.': 'So lässt sich eine Besprechung nicht wiederholen.',
  'There is no such poll to change.': 'Diese Umfrage lässt sich nicht ändern.',
  'You have no such webinar.': 'Sie haben kein solches Webinar.',
  'There is no such webinar.': 'Dieses Webinar gibt es nicht.',
  'There is no such stream.': 'Diese Übertragung gibt es nicht.',
  'This part of the stream is over.': 'Dieser Teil der Übertragung ist vorbei.',

  // Files and recordings
  'The file is empty.': 'Die Datei ist leer.',
  'The file is too large.': 'Die Datei ist zu groß.',
  'File is required.': 'Bitte wählen Sie eine Datei.',
  'Choose the file again.': 'Bitte wählen Sie die Datei noch einmal.',
  'This upload has expired. Choose the file again.':
    'Die Zeit zum Hochladen ist abgelaufen. Bitte wählen Sie die Datei noch einmal.',
  'The file has not arrived.': 'Die Datei ist nicht angekommen.',
  'This piece does not fit the file.': 'Dieser Teil passt nicht zur Datei.',
  'The file has not arrived in full.': 'Die Datei ist nicht ganz angekommen.',
  'This is not the file that was announced.': 'Das ist nicht die angekündigte Datei.',
  'This type of file is not supported': 'Dieser Dateityp wird nicht unterstützt',
  'This file is not a picture.': 'Diese Datei ist kein Bild.',
  'The picture has less than {shortest} pixels on a side.':
    'Das Bild hat an einer Seite weniger als {shortest} Pixel.',
  'Choose a PNG, JPEG or GIF picture.': 'Bitte wählen Sie ein Bild im Format PNG, JPEG oder GIF.',
  'The picture is larger than 10 MB.': 'Das Bild ist größer als 10 MB.',
  'This file is not ready.': 'Diese Datei ist noch nicht fertig.',
  'This file is no longer shared.': 'Diese Datei wird nicht mehr geteilt.',
  'This file has been deleted in the meantime.': 'Diese Datei wurde inzwischen gelöscht.',
  'This document is gone.': 'Dieses Dokument gibt es nicht mehr.',
  'Your drive has too little room for this. Permanently delete files to make room.':
    'In Ihrem Drive ist dafür zu wenig Platz. Löschen Sie Dateien endgültig, um Platz zu schaffen.',
  'You have no such recording.': 'Sie haben keine solche Aufzeichnung.',
  'This recording is still running.': 'Diese Aufzeichnung läuft noch.',
  'There is no transcript of this meeting.': 'Von dieser Besprechung gibt es kein Transkript.',
  'There is no such file.': 'Diese Datei gibt es nicht.',
  'You have no such file.': 'Sie haben keine solche Datei.',
  'There is no such page.': 'Diese Seite gibt es nicht.',
  'There is no such background.': 'Diesen Hintergrund gibt es nicht.',
  'There is room for {most} backgrounds. Delete one first.':
    'Es ist Platz für {most} Hintergründe. Bitte löschen Sie zuerst einen.',
  'This file is not an MP3.': 'Diese Datei ist keine MP3-Datei.',
  'The recording has not arrived.': 'Die Aufzeichnung ist nicht angekommen.',
  'This machine has no browser that could record.':
    'Auf diesem Server gibt es keinen Browser, der aufzeichnen könnte.',
  'This is not part of the plan.': 'Das gehört nicht zu Ihrem Tarif.',
  'This address is for the recorder alone.': 'Diese Adresse ist nur für die Aufzeichnung da.',

  // Contacts and chat
  'A contact with this email already exists.': 'Es gibt schon einen Kontakt mit dieser E-Mail-Adresse.',
  'This contact does not exist.': 'Diesen Kontakt gibt es nicht.',
  'This contact is not in your address book.': 'Dieser Kontakt ist nicht in Ihrem Adressbuch.',
  'Some of these contacts do not exist.': 'Einige dieser Kontakte gibt es nicht.',
  'There is a group with this name already.': 'Es gibt schon eine Gruppe mit diesem Namen.',
  'This group does not exist.': 'Diese Gruppe gibt es nicht.',
  'The name is too long.': 'Der Name ist zu lang.',
  'A name can’t contain "<" or ">".': 'Ein Name kann weder „<“ noch „>“ enthalten.',
  'This is not a phone number.': 'Das ist keine Telefonnummer.',
  'Someone else in this file has the same email address.':
    'Jemand anders in dieser Datei hat dieselbe E-Mail-Adresse.',
  'Enter an email address or a phone number.':
    'Bitte geben Sie eine E-Mail-Adresse oder eine Telefonnummer ein.',
  'A file can have {most} people. Put the others into a second file.':
    'Eine Datei kann {most} Personen enthalten. Schreiben Sie die übrigen in eine zweite Datei.',
  'You may not read there.': 'Sie können hier nicht mitlesen.',
  'You are in no such channel.': 'Sie sind nicht in diesem Kanal.',
  'They can join no such channel.': 'Diese Person kann dem Kanal nicht beitreten.',

  // Podcasts
  'The show that you requested does not exist.': 'Die gesuchte Show gibt es nicht.',
  'The episode does not exist.': 'Diese Folge gibt es nicht.',
  'This is not your show.': 'Das ist nicht Ihre Show.',
  'You have already left a review for this show.': 'Sie haben diese Show schon bewertet.',
  'A podcast needs a title.': 'Ein Podcast braucht einen Titel.',
  'Must enter a title': 'Bitte geben Sie einen Titel ein',
  'The URL you entered is invalid.': 'Die eingegebene URL ist ungültig.',
  'One account can have {most} podcasts.': 'Ein Konto kann {most} Podcasts haben.',
  'Must select a date': 'Bitte wählen Sie ein Datum',
  'There is no such category.': 'Diese Kategorie gibt es nicht.',
  'You have no such review.': 'Sie haben keine solche Bewertung.',
  'There is nobody of this name.': 'Es gibt niemanden mit diesem Namen.',
  'Nothing was found at this address.': 'Unter dieser Adresse wurde nichts gefunden.',
  'What lies at this address is larger than {most} MB.':
    'Was unter dieser Adresse liegt, ist größer als {most} MB.',
  'This is no web address. One begins with "https://" or "http://".':
    'Das ist keine Webadresse. Eine solche beginnt mit „https://“ oder „http://“.',
  'This address does not lead to the public internet.': 'Diese Adresse führt nicht ins öffentliche Internet.',
  'The server at this address refuses to answer ({status}).':
    'Der Server an dieser Adresse verweigert die Antwort ({status}).',
  'The server at this address does not answer.': 'Der Server an dieser Adresse antwortet nicht.',
  'This address does not lead to the feed of a podcast.':
    'Diese Adresse führt nicht zum Feed eines Podcasts.',
  'This feed has no episodes with sound.': 'Dieser Feed hat keine Folgen mit Ton.',
  'This file is neither an MP3 nor an M4A.': 'Diese Datei ist weder eine MP3 noch eine M4A.',
  'Another podcast is being imported. Please wait until it is here.':
    'Ein anderer Podcast wird gerade importiert. Bitte warten Sie, bis er da ist.',
  'The address may have small letters, digits and single hyphens.':
    'Die Adresse kann Kleinbuchstaben, Ziffern und einzelne Bindestriche enthalten.',
  'This address is taken.': 'Diese Adresse ist schon vergeben.',
  'This show has been locked. Please contact customer service for more information.':
    'Diese Show wurde gesperrt. Bitte wenden Sie sich an den Kundendienst.',

  // Administration
  'Name is required.': 'Bitte geben Sie einen Namen ein.',
  'Name can not be blank': 'Bitte geben Sie einen Namen ein',
  'Code is required.': 'Bitte geben Sie einen Code ein.',
  'A phone number has between 4 and 14 digits.': 'Eine Telefonnummer hat 4 bis 14 Ziffern.',
  'A number has between 6 and 15 digits.': 'Eine Nummer hat 6 bis 15 Ziffern.',
  'There must be room for at least one host.': 'Es muss Platz für mindestens einen Gastgeber geben.',
  'The address must begin with https://': 'Die Adresse muss mit https:// beginnen',
  'Only an administrator of this company can do that.': 'Das kann nur ein Administrator dieses Unternehmens.',
  'Only a reseller administrator can do that.': 'Das kann nur ein Reseller-Administrator.',
  'A host with this email address already exists.':
    'Es gibt schon einen Gastgeber mit dieser E-Mail-Adresse.',
  'You cannot delete your own account here.': 'Ihr eigenes Konto können Sie hier nicht löschen.',
  'Another administrator has to change your own role.':
    'Ihre eigene Rolle muss ein anderer Administrator ändern.',
  'Change your own email address in your settings.':
    'Ihre eigene E-Mail-Adresse ändern Sie in Ihren Einstellungen.',
  'There are no people in this file.': 'In dieser Datei stehen keine Personen.',
  'There are no hosts in this file.': 'In dieser Datei stehen keine Gastgeber.',
  'Another file is being processed. Wait until it is done.':
    'Eine andere Datei wird gerade verarbeitet. Bitte warten Sie, bis sie fertig ist.',
  'Choose a country.': 'Bitte wählen Sie ein Land.',
  'Choose a company.': 'Bitte wählen Sie ein Unternehmen.',
  'Enter an amount.': 'Bitte geben Sie einen Betrag ein.',
  'Enter a number and its country.': 'Bitte geben Sie eine Nummer und ihr Land ein.',
  'There is no such country. Its code has two letters, such as "GB".':
    'Dieses Land gibt es nicht. Sein Kürzel hat zwei Buchstaben, zum Beispiel „DE“.',
  'Enter the color like this: #3355aa.': 'Bitte geben Sie die Farbe so ein: #3355aa.',
  'This number is in the list already.': 'Diese Nummer steht schon in der Liste.',
  'This code exists already.': 'Diesen Code gibt es schon.',
  'There is no such promo code.': 'Diesen Aktionscode gibt es nicht.',
  'A host can have one plan only.': 'Ein Gastgeber kann nur einen Tarif haben.',
  'A plan can only become another plan.': 'Ein Tarif kann nur durch einen anderen Tarif ersetzt werden.',
  'This is not a valid card number.': 'Diese Kartennummer ist ungültig.',
  'The card has expired, or the date is not valid.': 'Die Karte ist abgelaufen, oder das Datum ist ungültig.',
  'The security code has three or four digits.': 'Der Sicherheitscode hat drei oder vier Ziffern.',
  'The card company doesn’t know this card. Enter it again.':
    'Der Kartenanbieter kennt diese Karte nicht. Bitte geben Sie sie noch einmal ein.',
  'The card on file has changed. Look at the new one, then confirm again.':
    'Die hinterlegte Karte wurde geändert. Sehen Sie sich die neue an, und bestätigen Sie noch einmal.',
  'There is no card on file.': 'Es ist keine Karte hinterlegt.',
  'Only the company itself can change its card.': 'Nur das Unternehmen selbst kann seine Karte ändern.',
  'There is no such company.': 'Dieses Unternehmen gibt es nicht.',
  'There is no such site.': 'Diese Website gibt es nicht.',
  'There is no such domain.': 'Diese Domain gibt es nicht.',
  'There is no such theme.': 'Dieses Design gibt es nicht.',
  'There is no such address.': 'Diese Adresse gibt es nicht.',
  'There is no such endpoint.': 'Diesen Endpunkt gibt es nicht.',
  'The company name is empty, too long or contains special characters.':
    'Der Name des Unternehmens ist leer, zu lang oder enthält Sonderzeichen.',
  'Use 3 to 63 lowercase letters, digits and hyphens, with a letter or digit at both ends.':
    'Verwenden Sie 3 bis 63 Kleinbuchstaben, Ziffern und Bindestriche, am Anfang und am Ende keinen Bindestrich.',
  'Use at least one letter.': 'Verwenden Sie mindestens einen Buchstaben.',
  'This address is already in use.': 'Diese Adresse wird schon verwendet.',
  'This is not a web address.': 'Das ist keine Webadresse.',
  'Enter domains like this: https://www.example.com.':
    'Bitte geben Sie Domains so ein: https://www.example.com.',
  'There is a department with this name already.': 'Es gibt schon eine Abteilung mit diesem Namen.',
  'There is no such department.': 'Diese Abteilung gibt es nicht.',
  'There are still hosts in this department. Move them to another one first.':
    'In dieser Abteilung gibt es noch Gastgeber. Bitte verschieben Sie sie zuerst in eine andere.',
  'There is no such dial-in number.': 'Diese Einwahlnummer gibt es nicht.',
  'There is no such phone number.': 'Diese Telefonnummer gibt es nicht.',
  'The phone number is not valid.': 'Die Telefonnummer ist ungültig.',
  'There is a greeting for {language} already. Delete it before you add another one.':
    'Diese Begrüßung gibt es schon ({language}). Bitte löschen Sie sie, bevor Sie eine andere hinzufügen.',
  'There is no such greeting.': 'Diese Begrüßung gibt es nicht.',

  // Hosts, and files with many of them
  'There is no such host.': 'Diesen Gastgeber gibt es nicht.',
  '{what} must have between 7 and 19 digits.': '{what} muss 7 bis 19 Ziffern haben.',
  'An access code': 'Ein Zugangscode',
  'A moderator PIN': 'Eine Moderator-PIN',
  "You've met the maximum host limit": 'Es ist kein Platz für weitere Gastgeber',
  'All {count} places of {product} are taken.': 'Alle {count} Plätze von {product} sind vergeben.',
  'The company does not have this subscription.': 'Das Unternehmen hat dieses Abonnement nicht.',
  'A file can have {most} hosts. Put the others into a second file.':
    'Eine Datei kann {most} Gastgeber enthalten. Schreiben Sie die übrigen in eine zweite Datei.',
  'No one has been added yet.': 'Es wurde noch niemand hinzugefügt.',
  'Line {number} ({name}): {fault}': 'Zeile {number} ({name}): {fault}',
  'Line {number}: {fault}': 'Zeile {number}: {fault}',
  'And {others} more.': 'Und {others} weitere.',
  'The name is missing.': 'Der Name fehlt.',
  'The email address is missing.': 'Die E-Mail-Adresse fehlt.',
  'One of the dial-in numbers doesn’t belong to the company.':
    'Eine der Einwahlnummern gehört nicht zum Unternehmen.',

  // Products and subscriptions
  'There is no such product.': 'Dieses Produkt gibt es nicht.',
  'There is no such subscription.': 'Dieses Abonnement gibt es nicht.',
  'There is no such group.': 'Diese Gruppe gibt es nicht.',
  'The product has this group already.': 'Das Produkt hat diese Gruppe schon.',
  '{product} has no price in {currency} here. Choose another product.':
    '{product} hat hier keinen Preis in {currency}. Wählen Sie ein anderes Produkt.',
  'No product has a price in this currency.': 'Kein Produkt hat einen Preis in dieser Währung.',
  'Its subscriptions are priced in {currency}. End them first.':
    'Die Abonnements haben Preise in {currency}. Beenden Sie sie zuerst.',
  'The company has {product} already.': 'Das Unternehmen hat {product} schon.',
  'More hosts than that have it.': 'Es haben schon mehr Gastgeber.',
  'This is charged once. Create a transaction for it.':
    'Das wird einmalig berechnet. Bitte legen Sie dafür eine Transaktion an.',
  "This is what the company's own numbers cost in a month. Change it there.":
    'So viel kosten die eigenen Nummern des Unternehmens im Monat. Bitte ändern Sie es dort.',
  'This feature is not offered here.': 'Diese Funktion wird hier nicht angeboten.',
  'Enter a whole number for "{feature}".': 'Bitte geben Sie für „{feature}“ eine ganze Zahl ein.',
  'An amount can’t contain a part of a cent.': 'Ein Betrag kann keine Bruchteile eines Cents enthalten.',
  'Rate can not be negative': 'Der Preis kann nicht negativ sein',
  'Minutes must be a positive integer': 'Die Minuten müssen eine positive ganze Zahl sein',
  'URL must start with https or /': 'Die URL muss mit https oder / beginnen',
  'Code cannot be longer than 64 characters.': 'Der Code kann höchstens 64 Zeichen haben.',
  'Percentage discount must be a whole number between 0 and 100, inclusive.':
    'Der Rabatt muss eine ganze Zahl von 0 bis 100 sein.',

  // Money
  'This company has {count} hosts.': 'Dieses Unternehmen hat {count} Gastgeber.',
  'Choose US or Canadian dollars.': 'Bitte wählen Sie US-Dollar oder kanadische Dollar.',
  'This company is billed in {currency}.': 'Dieses Unternehmen wird in {currency} abgerechnet.',
  'Enter the amount to pay.': 'Bitte geben Sie ein, wie viel Sie zahlen möchten.',
  'No more than {amount} is due.': 'Es sind höchstens {amount} offen.',
  'Up to {amount} of this payment can be refunded.':
    'Von dieser Zahlung können bis zu {amount} erstattet werden.',
  'This payment has been refunded already.': 'Diese Zahlung wurde schon erstattet.',
  'This payment belongs to another company.': 'Diese Zahlung gehört zu einem anderen Unternehmen.',
  'This belongs to another payment. Reload the page.':
    'Das gehört zu einer anderen Zahlung. Bitte laden Sie die Seite neu.',
  "The bank hasn't answered yet. The payment appears in your transactions as soon as it does. It is made only once, even if you confirm it again.":
    'Die Bank hat noch nicht geantwortet. Sobald sie es tut, steht die Zahlung bei Ihren Transaktionen. Sie wird nur einmal ausgeführt, auch wenn Sie sie noch einmal bestätigen.',
  'More is allocated to invoices than was paid.': 'Den Rechnungen ist mehr zugeordnet, als gezahlt wurde.',
  'More is allocated to invoice {number} than is open.':
    'Der Rechnung {number} ist mehr zugeordnet, als offen ist.',
  'An invoice can only be named once.': 'Eine Rechnung kann nur einmal genannt werden.',
  'There is no such invoice.': 'Diese Rechnung gibt es nicht.',
  'There is no such receipt.': 'Diese Quittung gibt es nicht.',
  'There is no such payment.': 'Diese Zahlung gibt es nicht.',
  'There is no such transaction.': 'Diese Transaktion gibt es nicht.',

  // The service itself
  'Use up to {most} characters.': 'Verwenden Sie höchstens {most} Zeichen.',
  'Enter {most} or less.': 'Geben Sie höchstens {most} ein.',
  'Enter {least} or more.': 'Geben Sie mindestens {least} ein.',
  'Please fill in this field.': 'Bitte füllen Sie dieses Feld aus.',
  'Something went wrong': 'Etwas ist schiefgegangen',
  'This page belongs to another site.': 'Diese Seite gehört zu einer anderen Website.',
  'This service does not know itself by this name. Set PUBLIC_URL to its address.':
    'Dieser Dienst kennt sich unter diesem Namen nicht. Setzen Sie PUBLIC_URL auf seine Adresse.',
  'The body is no JSON.': 'Der Inhalt der Anfrage ist kein JSON.',
  'This mail is gone.': 'Diese E-Mail gibt es nicht mehr.',
  'That is more than a speed test sends.': 'Das ist mehr, als ein Verbindungstest sendet.',

  // Pages outside the client
  "{product} can't be connected here": '{product} kann hier nicht verbunden werden',
  'This service isn’t connected to {product} yet.': 'Dieser Dienst ist noch nicht mit {product} verbunden.',
  'Back to the dashboard': 'Zurück zum Dashboard',
  'This application is not known here': 'Diese Anwendung ist hier nicht bekannt',
  'Nothing was shared with it.': 'Es wurde nichts mit ihr geteilt.',
  'Go to your meetings': 'Zu Ihren Meetings',
  'Sign in with your company': 'Mit Ihrem Unternehmen anmelden',
  'Security code': 'Sicherheitscode',
  Continue: 'Weiter',
  'We have sent a code to {email}.': 'Wir haben einen Code an {email} gesendet.',
  'Enter your password once. From then on, {provider} is enough.':
    'Geben Sie einmal Ihr Passwort ein. Danach genügt {provider}.',
  'Too much time has passed. Please begin the sign-up again.':
    'Es ist zu viel Zeit vergangen. Bitte beginnen Sie die Registrierung neu.',
  'Sign in with {provider}': 'Mit {provider} anmelden',
  'Email address': 'E-Mail-Adresse',
  Password: 'Passwort',
  Cancel: 'Abbrechen',
  'My music': 'Meine Musik',
};
